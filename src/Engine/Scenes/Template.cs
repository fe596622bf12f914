namespace Skelmoor.Engine;

/// <summary>
/// Makes objects of one kind again and again, such as sparks or the rows of a list. Each is put together while it is inactive, so that
/// its components' create hooks find everything in its place.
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
