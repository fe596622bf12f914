namespace Skelmoor;

/// <summary>The game's own id of a product in the store. Never empty.</summary>
public readonly record struct StoreProductId
{
    public static readonly StoreProductId None = new("none");

    public string StringValue { get; }

    public bool IsNone => this == None;

    public StoreProductId(string stringValue)
    {
        ArgumentException.ThrowIfNullOrEmpty(stringValue);
        StringValue = stringValue;
    }

    public static explicit operator StoreProductId(string stringValue) => new(stringValue);

    public override string ToString() => StringValue;
}
