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
    const float NearVerge = -70;

    static readonly Dictionary<string, Thing[]> pictures = new()
    {
        ["bg1"] = [new("bus-stop", -140, FarVerge)],
        ["bg2"] = [new("milestone", -60, FarVerge), new("cone", 130, FarVerge)],
        ["bg3"] = [new("phone-box", 90, FarVerge)],
        ["fg1"] = [new("tyre", 60, NearVerge)],
        ["fg2"] = [new("cone", -120, NearVerge), new("cone", -60, NearVerge - 20)],
        ["fg3"] = [new("cone", 150, NearVerge), new("tyre", -40, NearVerge - 16)],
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
