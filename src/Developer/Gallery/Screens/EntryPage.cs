/*
 * Opens the window of one mission, with the extras its page asks for. PreparePlayer switches to
 * the mission's set before the map is created, and Open presents the window once the map is shown.
 */
namespace Skelmoor.Debugging;

/// <summary>A mission's window over the map.</summary>
/// <param name="listsItems">whether the list of possible loot is open</param>
/// <param name="explainsWeather">whether the balloon that explains the weather is open</param>
sealed class EntryPage(int missionId, bool listsItems = false, bool explainsWeather = false) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("entry", () => new EntryPage(105)),
        new("entry:won", () => new EntryPage(103, listsItems: true)),
        new("entry:rain", () => new EntryPage(202)),
        new("entry:storm", () => new EntryPage(402, explainsWeather: true)),
        new("entry:waiting", () => new EntryPage(808)),
        new("entry:crowd", () => new EntryPage(810)),
        new("entry:bow", () => new EntryPage(404)),
    ];

    MissionInfo Mission => MissionsStorage.Instance.Missions[missionId];

    protected override void PreparePlayer()
    {
        SetManager.Instance.ActiveSet = Mission.SetId;
        // Only missions beyond set 1 come with buffs; for set 1 the player is left without them.
        if (Mission.SetId > 1)
            BuffsPage.GiveBuffs();
    }

    protected override void Open()
    {
        var menu = Menus.Present<EnterTheBattleMenu>(it => it.Init(Mission, listsItems))!;
        // The toggles are looked up half a second after the window is presented, and Explain
        // switches on each one it finds, not just one for the weather.
        if (explainsWeather)
            Skedra.Timing.CallDelayed(0.5f, () => Explain(menu), menu.Object);
    }

    static void Explain(EnterTheBattleMenu menu)
    {
        foreach (var feature in menu.Object.GetInChildren<MissionFeatureToggle>())
            feature.Toggle.IsOn = true;
    }
}
