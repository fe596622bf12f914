namespace Skelmoor;

/// <summary>A league's sign, with its name on a ribbon and its number below. Positioned by the centre of the sign.</summary>
public sealed class LeagueBadge : Component
{
    const float RibbonWidth = 132;

    Image ribbon = null!;
    Caption name = null!, number = null!;

    public Image Icon { get; private set; } = null!;

    /// <summary>The ribbon and the number.</summary>
    public SceneObject Label { get; private set; } = null!;

    public static LeagueBadge Add(SceneObject parent, TextAnchor anchor, float x, float y, float scale = 1)
    {
        var container = parent.AddRect("league", anchor, x, y, 0, 0).Object;
        container.Scale = new Vector2(scale);

        var badge = new LeagueBadge { Icon = container.AddIcon("league/league-1", TextAnchor.MiddleCenter, 0, 0) };
        badge.Label = container.AddRect("label", TextAnchor.MiddleCenter, 0, -44, 0, 0).Object;
        badge.ribbon = badge.Label.AddImage("league/panel-1", TextAnchor.MiddleCenter, 0, 0, RibbonWidth, 30);
        badge.name = badge.Label.AddCaption("", TextAnchor.MiddleCenter, 0, 2, RibbonWidth - 44, size: 15);
        badge.number = badge.Label.AddCaption("", TextAnchor.MiddleCenter, 0, -21, RibbonWidth, size: 10, TextColorPalette.Title);

        return container.Add(badge);
    }

    public static string GetNumberText(int league) => Texts.Format("gui.menu.pvp.league", league);

    public static string GetName(int league) => Texts.GetUpper("league.name." + league);

    /// <summary>Adds the sign of a player's rank. Does nothing and returns null for a player without a rank.</summary>
    public static Image? AddRankIcon(SceneObject parent, int rank, TextAnchor anchor, float x, float y, float scale) =>
        rank < 1 ? null : parent.AddIcon("league/rank-" + Math.Min(rank, PVPManager.MaxRank), anchor, x, y, scale);

    public void Show(int league)
    {
        league = Math.Clamp(league, 1, PVPManager.TotalLeaguesCount);
        Icon.Sprite = Assets.GetSprite("league/league-" + league);
        ribbon.Sprite = Assets.GetSprite("league/panel-" + league);
        name.Text = GetName(league);
        number.Text = GetNumberText(league).ToLocalUpper();
    }
}
