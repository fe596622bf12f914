namespace Skelmoor;

/// <summary>When a battle is decided there is nothing left to command: the panels fade, and nothing on them answers any more.</summary>
public sealed class ElemsSwitcher : Component
{
    const float FadeSeconds = 0.3f;

    readonly GameController battle = GameController.Instance;

    /// <summary>The pause button lies in one of them.</summary>
    public required IReadOnlyList<CanvasGroup> GroupsToHide { get; init; }

    /// <summary>The cards; none in modes without hiring.</summary>
    public required UnitsPanel? UnitsPanel { get; init; }

    protected override void OnCreate() => battle.BattleEnded += SwitchOff;

    protected override void OnDestroy() => battle.BattleEnded -= SwitchOff;

    void SwitchOff()
    {
        foreach (var group in GroupsToHide)
        {
            group.Interactable = group.CatchesPointer = false;
            group.TweenOpacity(0, FadeSeconds).On(TweenClock.Unscaled);
        }
        UnitsPanel?.Close();
    }
}
