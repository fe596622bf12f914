namespace Skelmoor;

/// <summary>A row with a button for each kind of buff that the player has. It grows to the left.</summary>
public sealed class BuffPanel_buttonsViewer : Component
{
    public const float FadeTime = 0.2f;

    readonly List<BuffButton> buffButtons = [];
    CommonMenu? parent;
    BalloonMessage? currentBalloon;
    BuffButton? lastClickedButtonForBalloon;

    /// <summary>Raised when the player clicks a buff that he has.</summary>
    public event Action<BuffButton> BuffCalled = delegate { };
    public event Action<IReadOnlyList<BuffButton>> ButtonsCreated = delegate { };

    public IReadOnlyList<BuffButton> Buttons => buffButtons;
    public CanvasGroup BarCanvas { get; private set; } = null!;
    public bool DidCreateButtons { get; private set; }

    /// <summary>Whether a tap opens a balloon that explains the buff.</summary>
    public bool ShowBalloons { get; set; }

    /// <summary>Adds a row with the centre of its last button at this position.</summary>
    public static BuffPanel_buttonsViewer Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddRect("buffs", anchor, x, y, 0, 0).Object.Add<BuffPanel_buttonsViewer>();

    protected override void OnCreate() => BarCanvas = Object.Add<CanvasGroup>();

    public void Init(CommonMenu parent) => this.parent = parent;

    /// <summary>Adds, updates and removes buttons to match the player's buffs.</summary>
    /// <param name="allowRemoveButtons">if false, a button whose buffs are used up stays and shows 0</param>
    public void CheckBuffButtons(bool allowRemoveButtons)
    {
        bool didCreate = false;
        foreach (var type in BuffManager.All)
        {
            int count = BuffManager.Instance.GetBuffCount(type);
            var button = buffButtons.Find(it => it.Type == type);
            button?.UpdateCount(count);

            if (button != null && count < 1 && allowRemoveButtons)
            {
                buffButtons.Remove(button);
                button.Object.Destroy();
            }
            else if (button == null && count > 0 && BuffActionsManager.IsBuffAvailable(type))
            {
                AddButton(type, count);
                didCreate = true;
            }
        }

        foreach (var (index, button) in buffButtons.Index())
        {
            int buttonsToTheRight = buffButtons.Count - 1 - index;
            button.Object.Rect.AnchoredPosition = new Vector2(-buttonsToTheRight * (BuffButton.Size + 3), 0);
        }

        if (!didCreate)
            return;

        DidCreateButtons = true;
        ButtonsCreated(buffButtons);
    }

    /// <summary>Fades the row in or out. The buttons only sparkle while it is shown.</summary>
    public Tween Fade(bool isShown)
    {
        BarCanvas.BlocksRaycasts = isShown;
        BarCanvas.Interactable = isShown;

        foreach (var button in buffButtons)
            button.ToggleActiveReason(BuffButton.ActiveReason.ActiveByPanel, isShown);

        return BarCanvas.TweenOpacity(isShown ? 1 : 0, FadeTime);
    }

    void AddButton(BuffManager.Type type, int count)
    {
        var button = BuffButton.Add(Object, TextAnchor.MiddleCenter, 0, 0);
        button.Init(type, count, parent);
        button.BuffCalled += OnBuffClicked;
        buffButtons.Add(button);
    }

    public void BalloonClose() => currentBalloon?.Close();

    void OnBuffClicked(BuffButton button)
    {
        BuffCalled(button);
        if (!ShowBalloons || button == lastClickedButtonForBalloon)
            return;

        OnClickSound.PlaySound();
        BalloonClose();
        lastClickedButtonForBalloon = button;
        currentBalloon = BalloonMessageManager.SpawnBalloon(
            GetDescription(button.Type), button.Object, parent?.Object ?? Object, Corners.CornerType.Top, closeOnClick: true,
            BuffButton.BottomBalloonOffset, closeOnScroll: false);
        currentBalloon.Closed += () =>
        {
            currentBalloon = null;
            lastClickedButtonForBalloon = null;
        };
    }

    static string GetDescription(BuffManager.Type type)
    {
        string text = Texts.Get("buff.description." + type);
        if (type != BuffManager.Type.ImprovedGenerator)
            return text;

        float seconds = BuffManager.Instance.GetOptionValue(type, BuffManager.OptionType.Value);
        return string.Format(text, (int)MathF.Round(seconds), BattleParams.Instance.WaterBuffDropAmount);
    }
}
