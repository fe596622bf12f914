namespace Skelmoor.Engine;

/// <summary>A component that changes what the graphic beside it draws: an outline, a shadow.</summary>
public interface IMeshEffect
{
    /// <param name="mesh">four corners for each quad; what comes later lies on top</param>
    void ModifyMesh(List<Vertex> mesh);
}
