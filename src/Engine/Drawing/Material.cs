namespace Skelmoor.Engine;

/// <summary>How texels become colour on the screen.</summary>
public sealed class Material
{
}
