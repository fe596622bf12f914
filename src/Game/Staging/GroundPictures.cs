namespace Skelmoor;

/// <summary>What stands beside the road, by the name that missions give it: on its far side for "bg", on the near one for "fg".</summary>
public static class GroundPictures
{
    /// <param name="X">along the road</param>
    /// <param name="Z">into its depth; beyond its far edge, or before the near one</param>
    readonly record struct Thing(string Picture, float X, float Z);

    /// <summary>Behind everybody, before the strips.</summary>
    const float FarVerge = 110;

    /// <summary>Nearer than everybody.</summary>
    const float NearVerge = -14;

    static readonly Dictionary<string, Thing[]> pictures = new()
    {
        ["bg1"] = [new("bus-stop", -120, FarVerge), new("crow", -50, FarVerge + 40)],
        ["bg2"] = [new("crow", 60, FarVerge + 40), new("crow", 92, FarVerge + 38)],
        ["bg3"] = [new("bus-stop", 150, FarVerge)],
        ["fg1"] = [new("crow", -150, NearVerge)],
        ["fg2"] = [new("crow", 110, NearVerge)],
        ["fg3"] = [new("crow", 20, NearVerge)],
    };

    public static void Build(string name, SceneObject parent)
    {
        if (name == "")
            return;
        if (!pictures.TryGetValue(name, out var things))
            throw new KeyNotFoundException($"There is no ground picture \"{name}\".");
        foreach (var (picture, x, z) in things)
        {
            var place = new SceneObject(picture, parent) { Position = new Vector3(x, ApplySpriteOffsetY.Get(z), z) };
            place.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/" + picture) });
        }
    }
}
