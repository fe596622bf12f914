namespace Skelmoor.Engine;

/// <summary>
/// Something that is made again and again, such as a spark or a row of a list. The object is put together while it is
/// inactive, so that its components' create hooks find everything in its place.
/// </summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name => name;

    public SceneObject Make(SceneObject? parent = null, Vector3 at = default)
    {
        var made = new SceneObject(name, parent, active: false) { Position = at };
        build(made);
        made.Active = true;
        return made;
    }
}
