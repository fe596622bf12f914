namespace Skelmoor;

/// <summary>A product's id in a store; the game's own id is a <see cref="StoreProductId"/>.</summary>
public readonly record struct StoreSpecificId(string StringValue)
{
    public static readonly StoreSpecificId Empty = new("");

    public bool IsEmpty => string.IsNullOrEmpty(StringValue);

    public static explicit operator StoreSpecificId(string stringValue) => new(stringValue);

    public override string ToString() => StringValue;
}
