namespace Skelmoor.Bake;

/// <summary>The states that the game plays of each kind of figure, and how many events (blows, shots, landings) each must have.</summary>
static class RequiredStates
{
    static readonly Dictionary<string, (string State, int Events)[]> byRig = new()
    {
        ["human"] =
        [
            ("Idle", 0), ("Move", 0), ("Melee", 1), ("MeleeCritical", 1), ("Death", 0), ("Spawn", 0), ("Burn", 0), ("Special", 1),
            ("Run", 2),
        ],
        ["zombie"] =
        [
            ("Idle", 0), ("Move", 0), ("Melee", 1), ("MeleeCritical", 1), ("Death", 0), ("Spawn", 0), ("Burn", 0), ("Special", 0),
            ("SpawnFrom_z_base", 0), ("Empty", 0),
        ],
        ["dog"] = [("Idle", 0), ("Move", 0), ("Melee", 1), ("Death", 0), ("Spawn", 0), ("Burn", 0), ("Empty", 0)],
        ["skater"] = [("Idle", 0), ("Move", 0), ("Melee", 1), ("MeleeCritical", 1), ("Death", 0), ("Spawn", 0), ("Burn", 0), ("Empty", 0)],
        ["egg"] = [("Idle", 0), ("Death", 0), ("Spawn", 0), ("Burn", 0), ("Empty", 0)],
        ["gunner"] =
        [
            ("Idle", 0),
            ("Appear_Default", 0), ("Fire_Default", 1), ("Disappear_Default", 0),
            ("Appear_Minigun", 0), ("Fire_Minigun", 4), ("Disappear_Minigun", 0),
            ("Appear_Grenade", 0), ("Throw_Grenade", 1), ("Disappear_Grenade", 0),
        ],
    };

    static readonly (string State, int Events)[] gun = [("Aim", 0), ("Fire", 1), ("Reload", 0), ("Reload2", 0)];

    /// <summary>An item on the road. Spawn has one event for landing and one for coming to rest, Death one for the item's end.</summary>
    static readonly (string State, int Events)[] item = [("Spawn", 2), ("Idle", 0), ("Death", 1)];

    /// <summary>A machine: it lands, works, and ends in one of two ways.</summary>
    static readonly (string State, int Events)[] machine = [("Spawn", 1), ("Idle", 0), ("Death", 0), ("Suicide", 0)];

    static readonly Dictionary<string, (string State, int Events)[]> byType = new()
    {
        ["item_medkit"] = [.. item, ("Special", 1)],
        ["item_nitrogen"] = [.. item, ("Action", 1)],
        ["item_generator"] = [.. machine, ("Action", 0)],
        ["item_turret"] = [.. machine, ("Aim", 0), ("Action", 1)],
        ["fxHealPulse"] = [("Action", 1)],
    };

    public static IEnumerable<(string State, int Events)> GetStates(FigureSource figure, string type)
    {
        if (byType.TryGetValue(type, out var own))
            return own;
        if (type.StartsWith("item_"))
            return item;

        var states = byRig.GetValueOrDefault(figure.Rig.Name, []);
        return figure.Rig.Name == "human" && figure.HasGun ? states.Concat(gun) : states;
    }
}
