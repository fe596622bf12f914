namespace Skelmoor;

/// <summary>Fades the panels out when the battle is decided, and disables clicks on them.</summary>
public sealed class ElemsSwitcher : Component
{
    const float FadeSeconds = 0.3f;

    readonly GameController battle = GameController.Instance;

    /// <summary>The panels; one of them contains the pause button.</summary>
    public required IReadOnlyList<CanvasGroup> GroupsToHide { get; init; }

    /// <summary>The cards; null in modes without hiring.</summary>
    public required UnitsPanel? UnitsPanel { get; init; }

    protected override void OnCreate() => battle.BattleEnded += HidePanels;

    protected override void OnDestroy() => battle.BattleEnded -= HidePanels;

    void HidePanels()
    {
        foreach (var group in GroupsToHide)
        {
            group.Interactable = false;
            group.BlocksRaycasts = false;
            group.TweenOpacity(0, FadeSeconds).On(TweenClock.Unscaled);
        }

        UnitsPanel?.Close();
    }
}
