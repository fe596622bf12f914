/*
 * Gives a player a set of units and items, then runs the page's action to open the team menu or a
 * greeting. Each entry in Pages pairs a reward with such an action, and PreparePlayer hands out
 * the reward. The actions that need an open menu call OpenTeam first and then fetch the menu from
 * the manager.
 */
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The team of a player who owns these units and items, and the greeting of new members.</summary>
sealed class TeamPage(string reward, Action<MenuManager> open, int wins = 4) : MapPage(wins)
{
    const string ManyUnits = "unit h_farmer;unit h_cop;unit h_guard;unit h_builder;unit h_jailer;unit h_queen;unit h_carlos;"
        + "unit item_barrel;unit item_medkit;item_bread 4;item_brush 2;item_fizzy 3;item_powder 2";

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("team", () => new TeamPage(ManyUnits, OpenTeam)),
        new("team:new", () => new TeamPage("unit item_barrel", OpenTeam)),
        new("team:hint", () => new TeamPage("unit item_barrel", OpenTeam, wins: 2)),
        new("team:use", () => new TeamPage(ManyUnits, menus => menus.Present<TeamMenu>()!.ShowUnitToUsePanel(h_queen))),
        new("team:synergies", () => new TeamPage(ManyUnits, ShowSynergies)),
        new("team:scroll", () => new TeamPage(ManyUnits, OpenTeamAndScroll)),
        .. CreatePages("greeting", [h_farmer, h_agent, h_austin, item_turret], unit =>
            new TeamPage("", _ => UnitGreetingMenu.Greet([new(unit, 0)], callback: null))),
    ];

    /// <summary>The pages with a greeting, which are those without a reward, need more time.</summary>
    public override double ScreenshotDelaySeconds => reward == "" ? 7 : 2;

    protected override void PreparePlayer()
    {
        Give(reward);
        // Both units are part of ManyUnits, and they are given just before the swap. The smaller
        // rewards don't contain them, so the swap is skipped there.
        if (reward == ManyUnits)
            UnitsManager.Instance.ReplaceUnitSelectedForBattle(h_guard, h_jailer);
    }

    protected override void Open() => open(Menus);

    static void OpenTeam(MenuManager menus) => menus.Present<TeamMenu>(menu => menu.Init());

    static void ShowSynergies(MenuManager menus)
    {
        OpenTeam(menus);
        // The press is delayed by 1 to let the menu open, which still leaves time before the
        // screenshot at 2 seconds.
        Skedra.Timing.CallDelayed(1, () => menus.GetMenu<TeamMenu>().SynergyInfoButton.Clicked!(), menus.Object);
    }

    static void OpenTeamAndScroll(MenuManager menus)
    {
        OpenTeam(menus);
        // Single throws unless the menu has exactly one scroll list, so a second list there would
        // break this page.
        var list = menus.GetMenu<TeamMenu>().Object.GetInChildren<ScrollRect>().Single();
        var content = list.Content;
        // The distance is the part of the content that doesn't fit: content 900 high in a viewport
        // of 400 moves by 500, which ends at the last row. The list then travels back.
        content.TweenAnchoredY(content.Size.Y - list.Viewport.Size.Y, 2).WithEase(Ease.InOutQuad).WithYoyo();
    }
}
