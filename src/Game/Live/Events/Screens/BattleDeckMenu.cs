namespace Skelmoor;

/// <summary>Shows the units of a player in the top list, with their levels. A tap outside the window closes it.</summary>
public sealed class BattleDeckMenu : WindowMenu
{
    const int MaxUnits = 6;
    const float Spacing = 64, Width = MaxUnits * Spacing + 30;

    SceneObject units = null!;
    Caption title = null!;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, Width, 118);
        units = window.AddStretched("units").Object;
        title = window.AddTitle("", width: 240);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    protected override void OnEnable() => WeeklyEventManager.Instance.EventApplied += OnEventApplied;

    protected override void OnDisable() => WeeklyEventManager.Instance.EventApplied -= OnEventApplied;

    // The top list below this window may have changed.
    void OnEventApplied() => RaiseMenuClosed(warnIfAlreadyClosed: false);

    public void Init(WeeklyEvent.TopListPlayer player)
    {
        title.Text = player.Nick;
        units.DestroyChildren();

        // The deck is the player's rank, followed by a type and a level for each unit.
        int count = Math.Min(MaxUnits, (player.Deck.Length - 1) / 2);
        for (int i = 0; i < count; i++)
        {
            var unit = new SkinnedCreature((CreatureType)player.Deck[2 * i + 1], player.DeckSkins?.ElementAtOrDefault(i) ?? 0);
            if (!UnitsManager.Instance.IsKnownUnit(unit.CreatureType))
                continue;

            float x = (i - (count - 1) / 2f) * Spacing;
            int level = player.Deck[2 * i + 2];
            UnitButton.Add(units, TextAnchor.MiddleCenter, x, 4).InitOtherPlayer(unit, level, UnitButton.BackgroundType.Light);
            units.AddCaption(Texts.Format("gui.menu.levelNumber", level), TextAnchor.MiddleCenter, x, -34, Spacing - 6, size: 10);
        }
    }
}
