/*
 * Opens the list of winning decks for one mission, after PreparePlayer has initialised the service
 * manager. For the page with a stranger, a delayed call overwrites the first row with an invented
 * deck, so that rank, buffs and a skin are visible whatever the list holds.
 */
using Skelmoor.Services;
using Skelmoor.Services.KORVDex;

namespace Skelmoor.Debugging;

/// <summary>The decks with which others won a mission.</summary>
/// <param name="hasStranger">the list has another player's deck with rank, buffs and a skin</param>
sealed class TopDecksPage(int missionId, bool hasStranger = false) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("topdecks", () => new TopDecksPage(107)),
        new("topdecks:first", () => new TopDecksPage(MissionsStorage.FirstMissionId)),
        new("topdecks:late", () => new TopDecksPage(709, hasStranger: true)),
    ];

    protected override void PreparePlayer() => AWSManager.Instance.Init();

    protected override void Open()
    {
        var menu = Menus.Present<TopDecksMenu>(it => it.Init(missionId))!;
        // The delay gives the menu time to create its rows; ShowStranger needs at least one, since
        // First throws on an empty list.
        if (hasStranger)
            Skedra.Timing.CallDelayed(0.5f, () => ShowStranger(menu), menu.Object);
    }

    static void ShowStranger(TopDecksMenu menu)
    {
        // The longest nickname shows whether the row has enough room for it.
        string longestNick = Nicknames.All.MaxBy(it => it.Length)!;
        var deck = new TopDecks.Deck(
            longestNick, PvpRank: 12,
            [
                new((byte)CreatureType.h_cop, Level: 9, Skin: 1),
                new((byte)CreatureType.h_queen, Level: 11, Skin: 0),
                new((byte)CreatureType.item_turret, Level: 7, Skin: 0),
            ],
            Buffs: new() { [0] = 1, [1] = 3, [2] = 2 }, TopDecks.StarsEnum.Two);
        menu.Rows.First().Init(deck, sequenceNumber: 1);
    }
}
