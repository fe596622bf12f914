namespace Skelmoor;

/// <summary>Shows a counter beside the player's currency bar. It stays after the battle, because its points fly to the result.</summary>
public sealed class EventCounterBar : Component
{
    CountingText counterText = null!;
    CommonEventCounter counter = null!;
    int flyingAmount;

    public Image Icon { get; private init; } = null!;

    public static EventCounterBar Add(SceneObject parent, CommonEventCounter counter, TextAnchor anchor, float x, float y)
    {
        string iconName = "icons/" + counter.IconName;
        var text = parent.AddAmountBar(iconName, amount: 0, anchor, x, y, width: 58, TextColorPalette.Sentence);
        var amountBar = text.Object.Parent;
        var icon = amountBar.FindChild(iconName)!.Require<Image>();
        return amountBar.Add(new EventCounterBar { counterText = text, counter = counter, Icon = icon });
    }

    protected override void OnCreate() => counter.ScoreChanged += Refresh;

    /// <summary>Subtracts points that have just started flying to the result.</summary>
    public void FlyingMoneyStartStepCallback(int amount)
    {
        flyingAmount += amount;
        Refresh(counter);
    }

    void Refresh(CommonEventCounter changed) => counterText.Set(changed.BarScore - flyingAmount);
}
