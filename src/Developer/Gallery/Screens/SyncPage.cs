/*
 * Presents the menus for conflicting saves and for a returning player, filled with invented
 * profiles. The page's action receives the menus from Open, and CreateProfile derives a whole save
 * from one number. The two conflict pages pass the larger and the smaller profile in opposite
 * order, and their callbacks do nothing, so a choice there has no effect on a save.
 */
using System.Text.Json.Nodes;

namespace Skelmoor.Debugging;

/// <summary>The choice between two profiles, and the welcome for an old player.</summary>
sealed class SyncPage(Action<MenuManager> open) : MapPage
{
    const MenuManager.PresentMenuOptions High = MenuManager.PresentMenuOptions.HighPriority;

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("sync:conflict", () => new SyncPage(menus => menus.Present<SwitchAccountMenu>(
            it => it.InitConflict(CreateProfile(31), CreateProfile(9), (_, _) => { }), High))),
        new("sync:choice", () => new SyncPage(menus =>
            menus.Present<ConflictSaveMenu>(it => it.InitConflict(CreateProfile(9), CreateProfile(31), _ => { }), High))),
        new("sync:old", () =>
            new SyncPage(menus => menus.Present<NewUpdateMenu>(it => it.Init(hadPlayerPurchased: true, packsToGive: 3)))),
    ];

    protected override void Open() => open(Menus);

    /// <summary>Creates a profile with this many missions won. One with few wins is dated last year.</summary>
    static SaveData CreateProfile(int missionCount)
    {
        // The count is also the day in December, so it must be from 1 to 31 or the DateTime
        // constructor throws. 31 gives 31 December of this year, and 9 gives 9 December of last
        // year.
        int year = Clock.UtcNow.Year - (missionCount < 20 ? 1 : 0);
        var profile = new JsonObject
        {
            ["RankStorage.xp"] = missionCount * 90,
            ["UnitsManager.OwnedUnits"] = string.Join(' ', Enumerable.Repeat("somebody", missionCount / 3)),
            [TimeManager.LocalDateKey] = new DateTime(year, 12, missionCount, 18, 40, 0).ToBinary(),
            [MoneyManager.GetSaveKey(InGameCurrencies.Coins)] = missionCount * 417,
            [MoneyManager.GetSaveKey(InGameCurrencies.Prem)] = missionCount * 11,
        };
        // Stars alternate between 2 and 3, so 9 missions give 22 stars.
        for (int i = 0; i < missionCount; i++)
            profile["Missions.Stars." + i] = 2 + i % 2;

        return new SaveData(profile);
    }
}
