namespace Skelmoor.Engine;

/// <summary>
/// Creates objects of one kind repeatedly, such as sparks or list rows. Each is built while inactive, so that its components' create hooks
/// find everything in place.
/// </summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name => name;

    public SceneObject Create(SceneObject? parent = null, Vector3 position = default)
    {
        var instance = new SceneObject(name, parent, active: false) { Position = position };
        build(instance);
        instance.Active = true;
        return instance;
    }
}
