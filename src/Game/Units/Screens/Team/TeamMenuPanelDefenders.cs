namespace Skelmoor;

/// <summary>The six places of the battle deck.</summary>
public sealed class TeamMenuPanelDefenders : Component
{
    const float FirstX = 36, Spacing = 59, TileY = -69;

    readonly List<UnitButton> buttons = [];
    SceneObject row = null!;

    public required Action<UnitButton> UnitButtonClicked { private get; init; }

    public IReadOnlyList<UnitButton> Buttons => buttons;

    protected override void OnCreate()
    {
        string caption = Texts.GetUpper("gui.menu.team.defenders.battleDeck");
        Object.AddCaption(caption, TextAnchor.UpperLeft, 12, -9, maxWidth: 300, size: 12, TextColorPalette.Title);
        row = Object.AddStretched("deck").Object;
    }

    public void RecreateButtons()
    {
        row.DestroyChildren();
        buttons.Clear();

        foreach (var unit in UnitsManager.Instance.UnitsSelectedForBattle)
        {
            buttons.Add(UnitButton.Add(row, TextAnchor.UpperLeft, FirstX + Spacing * buttons.Count, TileY));
            buttons[^1].InitLocalPlayer(unit, UnitButton.ButtonType.Cost, UnitButton.BackgroundType.Light);
            buttons[^1].Clicked += UnitButtonClicked;
        }

        for (int place = buttons.Count; place < UnitsManager.MaxUnitsForBattle; place++)
            row.AddIcon("ui/unit-tile-empty", TextAnchor.UpperLeft, FirstX + Spacing * place, TileY).Object.SiblingIndex = 0;
    }

    public void SetUnitButtonsGlowEnabled(bool isEnabled) => buttons.ForEach(button => button.SetGlowEnabled(isEnabled));

    /// <summary>Makes the tile of a unit that has just joined the deck pulse once.</summary>
    public void PulseTile(CreatureType unit)
    {
        // The deck may have changed while the tile was moving.
        if (buttons.Find(button => button.UnitId == unit)?.Object is not { } tile)
            return;

        tile.Scale = new Vector2(1.25f);
        tile.TweenScale(1, 0.5f).WithEase(Ease.OutElastic);
        SoundManager.TryPlayOn<SoundsCommon>(it => it.RewardGained());
    }
}
