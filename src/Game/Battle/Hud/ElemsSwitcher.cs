namespace Skelmoor;

/// <summary>Fades the panels out when the battle is decided. Nothing on them can be clicked any more.</summary>
public sealed class ElemsSwitcher : Component
{
    const float FadeSeconds = 0.3f;

    readonly GameController battle = GameController.Instance;

    /// <summary>The panels; the pause button lies in one of them.</summary>
    public required IReadOnlyList<CanvasGroup> GroupsToHide { get; init; }

    /// <summary>The cards; null in modes without hiring.</summary>
    public required UnitsPanel? UnitsPanel { get; init; }

    protected override void OnCreate() => battle.BattleEnded += SwitchOff;

    protected override void OnDestroy() => battle.BattleEnded -= SwitchOff;

    void SwitchOff()
    {
        foreach (var group in GroupsToHide)
        {
            group.Interactable = false;
            group.CatchesPointer = false;
            group.TweenOpacity(0, FadeSeconds).On(TweenClock.Unscaled);
        }
        UnitsPanel?.Close();
    }
}
