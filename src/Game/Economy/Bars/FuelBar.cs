using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The fuel in the tank, its capacity, and the time until the next unit of fuel. All fuel bars share one timer.</summary>
public sealed class FuelBar : Component
{
    public const float Width = 88;

    const string IconName = "icons/award_fuel";

    /// <summary>The fill is inside the currency bar's rim, and starts under the can.</summary>
    const float FillLeftMargin = 12, FillRightMargin = 2.5f, FillHeight = 11;

    /// <summary>The number of fuel bars. The shared timer runs while there are any.</summary>
    static int timersCount;
    static RoutineHandle? ticker;

    CountingText fuelCount = null!;
    BarDeltaAnimation subtract = null!;
    BarFillingEffect filledBg = null!;
    TextV2 timer = null!;
    Image plusIcon = null!;

    /// <summary>Raised once per second while there is a fuel bar.</summary>
    public static event Action OnTimerUpdate = delegate { };

    /// <summary>The picture on which flying cans land.</summary>
    public Image Icon { get; private set; } = null!;

    public Rect UITransform => Object.Rect;

    static StaminaManager Fuel => StaminaManager.Instance;

    /// <summary>Adds a bar at the parent's upper right corner.</summary>
    public static FuelBar Add(SceneObject parent)
    {
        var amountBar = parent.AddEmptyAmountBar(TextAnchor.UpperRight, 0, 0, Width);
        return amountBar.Add(new FuelBar
        {
            filledBg = AddFill(amountBar),
            fuelCount = amountBar.AddBold("", TextAnchor.MiddleCenter, 4, 0.5f, size: 10, TextColorPalette.Fuel).Object
                .Add(new CountingText { Format = amount => $"{amount}/{StaminaManager.MaxStamina}" }),
            timer = amountBar.AddBold("", TextAnchor.LowerCenter, 4, -6, size: 10, TextColorPalette.Fuel),
            Icon = amountBar.AddAmountBarIcon(IconName),
            plusIcon = amountBar.AddAmountBarPlus(),
            subtract = BarDeltaAnimation.Add(amountBar, IconName, TextColorPalette.Fuel),
        });
    }

    static BarFillingEffect AddFill(SceneObject amountBar)
    {
        const float fillWidth = Width - FillLeftMargin - FillRightMargin;
        var tank = amountBar.AddRect("tank", TextAnchor.MiddleLeft, FillLeftMargin, 1, fillWidth, FillHeight).Object;
        var fill = tank.AddImage("ui/bar-fill-fuel", TextAnchor.MiddleLeft, 0, 0, 0, FillHeight);
        return tank.Add(new BarFillingEffect { Target = tank.Add(new FillBar { Fill = fill, Border = 0 }) });
    }

    /// <param name="clickable">whether a tap opens the screen that sells fuel</param>
    public void Init(bool clickable)
    {
        PlusIconSetActive(clickable);
        if (clickable)
            BarButton.Add(Object, MenuManager.Bar.FuelBar, Icon);
    }

    public void PlusIconSetActive(bool isActive) => plusIcon.Object.Active = isActive;

    protected override void OnCreate()
    {
        fuelCount.NumberShown += ShowFill;
        fuelCount.Set(Fuel.StaminaVisual);
        Fuel.StaminaVisualChanged += OnStaminaVisualChanged;
        OnTimerUpdate += UpdateTimer;
        timersCount++;

        // The countdown also runs while the game is paused.
        if (timersCount == 1)
            ticker = Timing.RunRoutine(CoUpdateTimer(), Segment.Realtime);
    }

    protected override void OnDestroy()
    {
        Fuel.StaminaVisualChanged -= OnStaminaVisualChanged;
        OnTimerUpdate -= UpdateTimer;
        timersCount--;

        // Otherwise the timer would keep running in the next scene, beside the timer of that scene's bar.
        if (timersCount == 0)
            Timing.KillAndNull(ref ticker);
    }

    public static IEnumerator<float> CoUpdateTimer()
    {
        while (timersCount > 0)
        {
            OnTimerUpdate();
            yield return WaitFor.Second;
        }
    }

    void OnStaminaVisualChanged(int amount)
    {
        if (amount < fuelCount.Amount)
            subtract.PlayDeltaAnimation(amount - fuelCount.Amount);

        fuelCount.Amount = amount;
    }

    void ShowFill(int amount)
    {
        filledBg.SetValue(Math.Clamp((float)amount / StaminaManager.MaxStamina, 0, 1));
        UpdateTimer();
    }

    void UpdateTimer() => timer.Text =
        Fuel.IsFull ? "" : Texts.FormatLabel("+1", TimeUtils.GetDurationText(Fuel.RemainingTime));
}
