namespace Skelmoor.Engine;

/// <summary>A component that modifies the graphic on the same object, such as an outline or a shadow.</summary>
public interface IMeshEffect
{
    /// <param name="mesh">four vertices per quad; later quads are on top</param>
    void ModifyMesh(List<Vertex> mesh);
}
