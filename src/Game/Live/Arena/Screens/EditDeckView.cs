namespace Skelmoor;

/// <summary>
/// Lets the player place the defence that others will fight: each person once, on sixteen cells, for a fixed amount of water.
/// </summary>
public sealed class EditDeckView : Component
{
    public const int Side = 4, TotalCellsNumber = Side * Side;

    const float Width = 566, Height = 304, Margin = 14, YardWidth = 372, YardHeight = 186, PanelWidth = 160;
    const float FadeSeconds = 0.2f;

    static readonly Vector2 cellSize = new(70, 33);

    readonly List<GreenButton> toggles = [];
    readonly List<SceneObject> ticks = [];
    readonly WaterManager.ResourceInfo water =
        new(WaterManager.Resource.Water, WebConfigParams.Instance.PVPWaterAmount, WebConfigParams.Instance.PVPWaterAmount);
    IReadOnlyList<IReadOnlyList<ServerUnit>> decks = [];
    CanvasGroup group = null!;
    Image leagueIcon = null!;
    FillBar waterBar = null!;
    ActiveSynergiesPanel synergiesPanel = null!;
    TextV2 noSynergiesText = null!;
    int selectedDeckId;
    Tweener? fade;

    /// <summary>Raised when the player saves a deck, with the deck and its slot index.</summary>
    public event Action<List<ServerUnit>, int> SaveDeckButtonClicked = delegate { };

    public event Action BackButtonClicked = delegate { };

    public PlacementGrid Grid { get; private set; } = null!;
    public GreenButton ButtonSave { get; private set; } = null!;

    /// <summary>Adds the editor, initially hidden.</summary>
    public static EditDeckView Add(SceneObject parent)
    {
        var container = parent.AddStretched("defence").Object;
        container.Active = false;
        return container.Add<EditDeckView>();
    }

    static CreatureCost GetCost(CreatureType unit) =>
        new(WaterManager.Resource.Water, UnitsManager.Instance.GetTemplateUnitCost(unit).Amount);

    void Build()
    {
        group = Object.Add<CanvasGroup>();
        Object.Add<RaycastableGraphic>();

        var window = Object.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -14, Width, Height);
        var yard = window.AddImage("placing/yard", TextAnchor.UpperLeft, Margin, -20, YardWidth, YardHeight).Object;
        var tray = window.AddSunkenPanel(TextAnchor.LowerLeft, Margin, Margin + 1, YardWidth, AvailableUnitsScrollRect.Height + 4);
        var row = AvailableUnitsScrollRect.Add(tray, new Padding(2));
        AddControls(window);
        window.AddTitle(Texts.GetUpper("gui.menu.pvp.editDeckTitle"), width: 200);

        Grid = yard.AddRect("cells", TextAnchor.MiddleCenter, -14, -30, 0, 0).Object.Add<DefenceGrid>();
        // Added after the people, because their hats may overlap the text.
        yard.AddSentence(Texts.Get("gui.menu.pvp.editDeckDescription"), TextAnchor.UpperCenter, 0, -4, YardWidth - 24);
        Grid.Init(row, window.AddStretched("hand").Object, _ => water, GetCost);

        for (int i = 0; i < TotalCellsNumber; i++)
        {
            // The first row is the farthest from the viewer.
            var (rowIndex, column) = Math.DivRem(i, Side);
            var cell = Grid.AddCell(cellSize);
            cell.AddLabels();
            // Nearer rows are further left, which gives the grid some depth.
            cell.Object.Rect.AnchoredPosition = new Vector2(column - 0.15f * rowIndex - 1.25f, 1.5f - rowIndex) * cellSize;
        }

        Grid.UnitsOnBattleChanged += Refresh;
    }

    void AddControls(SceneObject window)
    {
        var panel = window.AddRaisedPanel(TextAnchor.UpperRight, -Margin, -20, PanelWidth, YardHeight);
        leagueIcon = panel.AddFittedImage(Assets.GetSprite("league/league-1"), TextAnchor.UpperLeft, 28, -27, size: 44);
        waterBar = panel.AddBar("water", "", TextAnchor.UpperRight, -10, -19, 84, 17).WithIcon("icons/award_water", scale: 1.45f);
        panel.AddCaption(
            Texts.GetUpper("gui.menu.pvp.attackPattern"), TextAnchor.UpperLeft, 10, -60, maxWidth: 140, size: 10, TextColorPalette.Heading);

        for (int i = 0; i < Side; i++)
        {
            int slot = i;
            toggles.Add(panel.AddBlueButton($"{i + 1}", TextAnchor.UpperLeft, 9 + 36 * i, -70, 34, 32));
            toggles[i].Clicked = () => OnDeckClicked(slot);
            ticks.Add(toggles[i].Face.AddIcon("ui/glyph-check", TextAnchor.UpperRight, -4, -3, scale: 0.95f).Object);
        }

        panel.AddCaption(
            Texts.GetUpper("gui.menu.team.synergies"), TextAnchor.UpperLeft, 10, -122, maxWidth: 110, size: 10, TextColorPalette.Heading);
        synergiesPanel = ActiveSynergiesPanel.Add(panel, TextAnchor.UpperLeft, 10, -140);
        noSynergiesText = panel.AddSentence(
            Texts.Get("gui.menu.team.noSynergies"), TextAnchor.UpperLeft, 10, -138, width: 140, TextColorPalette.Note);

        var info = panel.AddRoundButton("ui/glyph-info", TextAnchor.UpperRight, -20, -122, scale: 0.7f, iconScale: 0.7f);
        info.Clicked = () => MenuManager.Instance.Present<SynergyInfoMenu>(
            menu => menu.Init(info.Object.Rect, [.. Grid.Units], UselessSets));

        string save = Texts.GetUpper("gui.menu.pvp.main.editDeckView.saveDeck");
        ButtonSave = window.AddGreenButton(save, TextAnchor.LowerRight, -Margin, Margin + 35, PanelWidth, 42, size: 20);
        ButtonSave.Clicked = Save;
        var cancelButton =
            window.AddBlueButton(Texts.GetUpper("gui.btn.cancel"), TextAnchor.LowerRight, -Margin, Margin + 1, PanelWidth, 32, size: 12);
        cancelButton.Clicked = () => BackButtonClicked();
    }

    public void Show(IReadOnlyList<IReadOnlyList<ServerUnit>> decks, int activeDeckIndex, int currentLeague)
    {
        this.decks = decks;
        Object.Active = true;

        if (!Grid.Exists())
            Build();
        if (Assets.TryGetSprite($"league/league-{currentLeague}", out var sign))
            leagueIcon.Sprite = sign;

        RecreateCards();
        ChangeDeck(activeDeckIndex);
        group.Opacity = 0;
        FadeTo(1);
    }

    /// <summary>Shows a card for each person and skin that the player has now.</summary>
    public void RecreateCards()
    {
        Grid.CardRow.RemoveCards(_ => true);
        foreach (var person in UnitsManager.Instance.UnitsAvailableForPVP)
            Grid.CardRow.AddCards(person.UnitId, GetCost(person.UnitId));

        Grid.Refresh();
    }

    public void Hide()
    {
        // A fade needs an active object.
        if (IsActiveInScene)
            FadeTo(0).OnComplete(() => Object.Active = false);
        else
            Object.Active = false;
    }

    Tweener FadeTo(float opacity)
    {
        TweenUtils.KillAndNull(ref fade);
        group.Interactable = opacity > 0;
        fade = group.TweenOpacity(opacity, FadeSeconds);
        return fade;
    }

    /// <summary>
    /// Leaves the editor as the cancel button does, but after a confirmation if there are unsaved changes: the key may have been meant for a
    /// balloon.
    /// </summary>
    public void OnBackKeyPressed() => ConfirmIfChanged(BackButtonClicked);

    void OnDeckClicked(int slot)
    {
        if (slot != selectedDeckId)
            ConfirmIfChanged(() => ChangeDeck(slot));
    }

    /// <summary>Runs an action that drops unsaved changes. If there are any, the player is asked first.</summary>
    void ConfirmIfChanged(Action action)
    {
        if (IsChanged)
            MenuManager.Instance.Present<UnsavedDeckMenu>(menu => menu.Init(selectedDeckId + 1, action));
        else
            action();
    }

    void ChangeDeck(int slot)
    {
        selectedDeckId = slot;

        var deck = SavedDeck;
        foreach (var cell in Grid.Cells)
        {
            var placedUnit = deck.FirstOrDefault(it => it.Position == cell.Index);
            cell.SetUnit(placedUnit == null ? SkinnedCreature.None : new SkinnedCreature(placedUnit.CreatureType, placedUnit.SkinId));
        }

        water.Resource = water.MaxValue - Grid.Units.Sum(it => GetCost(it.CreatureType).Amount);

        foreach (var (i, toggle) in toggles.Index())
        {
            bool isChosen = i == slot;
            var pressed = GetButtonSprite(state: "-pressed", isChosen);
            // The chosen deck's button stays pressed.
            var normal = isChosen ? pressed : GetButtonSprite(state: "", isChosen);
            toggle.SetSprites(normal, pressed);
            ticks[i].Active = i == PVPManager.Instance.ActiveDeckIndex;
        }

        Grid.Refresh();
    }

    static IReadOnlyList<UnitSet> UselessSets => BattleMode.Instances[GameController.Mode.PvP].UselessSets;

    static Sprite? GetButtonSprite(string state, bool isChosen) => Assets.GetSprite($"ui/button-{(isChosen ? "yellow" : "blue")}{state}");

    IReadOnlyList<ServerUnit> SavedDeck => decks.ElementAtOrDefault(selectedDeckId) ?? [];

    IEnumerable<ServerUnit> PlacedUnits =>
        Grid.Cells.Where(it => !it.Unit.IsNone).Select(it => new ServerUnit(it.Unit.CreatureType, it.Index, it.Unit.Skin));

    bool IsChanged
    {
        get
        {
            var placements = PlacedUnits.Select(GetPlacement).ToHashSet();
            return !placements.SetEquals(SavedDeck.Select(GetPlacement));
        }
    }

    static (CreatureType, int, int) GetPlacement(ServerUnit person) => (person.CreatureType, person.Position, person.SkinId);

    /// <summary>The text key for why the deck can't be saved; null if it can.</summary>
    string? ErrorKey
    {
        get
        {
            if (!Grid.Units.Any())
                return "gui.menu.pvp.editDeck.empty";

            return water.Resource < 0 ? "gui.menu.pvp.editDeck.tooDear" : null;
        }
    }

    void Refresh()
    {
        waterBar.Value = Math.Max(0, (float)water.Resource / water.MaxValue);
        waterBar.Label.Text = $"{water.Resource}";
        synergiesPanel.Refresh(Grid.Units, Corners.CornerType.Bottom, UselessSets);
        noSynergiesText.Object.Active = !synergiesPanel.Object.Active;
        Disabler.SetUIElementGrayscale(ButtonSave.Object, ErrorKey != null);
    }

    void Save()
    {
        if (ErrorKey is { } errorKey)
        {
            WarningMessageManager.ShowMessage(Texts.Get(errorKey));
            return;
        }

        SaveDeckButtonClicked([.. PlacedUnits], selectedDeckId);
    }
}
