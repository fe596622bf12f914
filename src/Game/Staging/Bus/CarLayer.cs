namespace Skelmoor;

/// <summary>A depth layer of a vehicle's picture. The layers rock against each other, and each part belongs to one of them.</summary>
public sealed class CarLayer : Component
{
    public enum LayerType
    {
        Parent, Back, Middle, Front,

        /// <summary>Stays on the road when the body moves.</summary>
        NonJump,
    }

    public required LayerType Type { get; init; }
}
