namespace Skelmoor;

/// <summary>How much diesel is in the tank, of how much. It counts to a new amount.</summary>
public sealed class FuelBar : Component
{
    const float Width = 88;

    CountingText count = null!;

    /// <summary>Hangs on the upper right corner.</summary>
    public static FuelBar Add(SceneObject parent) =>
        parent.AddRect("fuel bar", TextAnchor.UpperRight, 0, 0, Width, 18).Object.Add<FuelBar>();

    protected override void OnCreate()
    {
        var (text, more) = Object.AddPurseWithMore("icons/award_fuel", "", TextAnchor.UpperRight, 0, 0, Width, TextColorPalette.Fuel);
        // There is no pump on the road.
        more.Object.Active = false;
        count = text.Object.Add(new CountingText { Format = static amount => $"{amount}/{StaminaManager.MaxStamina}" });
        count.Set(StaminaManager.Instance.StaminaVisual);
        StaminaManager.Instance.StaminaVisualChanged += Show;
    }

    protected override void OnDestroy() => StaminaManager.Instance.StaminaVisualChanged -= Show;

    void Show(int amount) => count.Amount = amount;
}
