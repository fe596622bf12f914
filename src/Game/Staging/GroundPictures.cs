namespace Skelmoor;

/// <summary>What stands beside the road, by the name that missions give it: on its far side for "bg", on the near one for "fg".</summary>
public static class GroundPictures
{
    /// <param name="X">along the road</param>
    /// <param name="Z">into its depth; beyond its far edge, or before the near one</param>
    readonly record struct Thing(string Picture, float X, float Z);

    /// <summary>Behind everybody, before the strips.</summary>
    const float FarVerge = 110;

    /// <summary>Just below the picture. The cards lie here, so only dark weeds reach up into it.</summary>
    const float NearVerge = -186;

    /// <summary>What stands behind the fight lies in the wall's shadow: nothing there is as loud as a fighter.</summary>
    static readonly Color shade = Color.FromHex("b79fb4");

    static readonly Thing[] bank = [Weeds("bank", -384), Weeds("bank", -128), Weeds("bank", 128), Weeds("bank", 384)];

    static readonly Dictionary<string, Thing[]> pictures = new()
    {
        ["bg1"] = [new("bus-stop", -140, FarVerge), new("bench", -82, FarVerge), new("suitcase", 96, FarVerge - 4)],
        ["bg2"] = [new("milestone", -130, FarVerge), new("boat", 60, FarVerge), new("lifebuoy", 136, FarVerge + 2)],
        ["bg3"] = [new("flood-sign", -118, FarVerge), new("phone-box", 96, FarVerge), new("pillar-box", 130, FarVerge - 2)],
        ["fg1"] = [.. bank, Weeds("reeds", -350), Weeds("grass", -220), Weeds("grass", 20), Weeds("reeds", 170), Weeds("grass", 290)],
        ["fg2"] = [.. bank, Weeds("grass", -340), Weeds("fence", -210), Weeds("grass", -20), Weeds("fence", 180), Weeds("grass", 320)],
        ["fg3"] = [.. bank, Weeds("parsley", -330), Weeds("grass", -190), Weeds("grass", 50), Weeds("parsley", 165), Weeds("reeds", 300)],
    };

    static Thing Weeds(string kind, float x) => new("verge-" + kind, x, NearVerge);

    public static void Build(string name, SceneObject parent)
    {
        if (name == "")
            return;
        if (!pictures.TryGetValue(name, out var things))
            throw new KeyNotFoundException($"There is no ground picture \"{name}\".");
        foreach (var (picture, x, z) in things)
        {
            var place = new SceneObject(picture, parent) { Position = new Vector3(x, ApplySpriteOffsetY.Get(z), z) };
            place.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/" + picture), Tint = z > 0 ? shade : Color.White });
        }
    }
}
