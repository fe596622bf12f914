namespace Skelmoor;

/// <summary>A depth layer of a vehicle's picture. Layers rock against each other; parts hang in the one that they name.</summary>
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
