namespace Skelmoor;

/// <summary>Decides in each fixed step in which single colour somebody is tinted: stunned, slowed, burnt.</summary>
public sealed class BattleUnitColorController : Component
{
    Color mainColor = Color.White.WithAlpha(0);

    public BattleUnit Unit { get; private set; } = null!;

    public void Init(BattleUnit unit) => Unit = unit;

    public void SetInitialMainColor(Color color)
    {
        mainColor = color;
        UpdateColor();
    }

    public void UpdateColor() => Unit.Sprite.Mix = mainColor;

    public void UpdateFireColor(bool instant) { }

    public void SetFireDisintegrationColor() { }

    public void SetFreezeEffect(FreezeInfo.State state) { }
}
