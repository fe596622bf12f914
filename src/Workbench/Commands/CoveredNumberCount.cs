namespace Skelmoor.Workbench;

/// <summary>Counts how many damage numbers overlap a bar, a face or another number.</summary>
sealed class CoveredNumberCount
{
    /// <summary>The opacity below which a number is unreadable.</summary>
    const float MinOpacity = 0.3f;

    int total, onBars, onFaces, onNumbers;

    public void Update()
    {
        var battle = GameController.Instance;
        var readable = battle.BattleEffects.EffectsParent.GetInChildren<FxDamageText>().Where(it => it.Tint.A > MinOpacity);
        var numbers = readable.Select(it => it.ScreenArea).ToList();
        var bars = battle.UnitRegister.Units.Select(it => BattleEffects.GetHealthBar(it)?.ScreenArea).OfType<Bounds>().ToList();
        var faces = VisibleFaceCount.UnitsOnRoad.Select(CrowdFaces.GetFace).ToList();

        total += numbers.Count;
        onBars += numbers.Count(it => bars.Exists(it.Overlaps));
        onFaces += numbers.Count(it => faces.Exists(it.Overlaps));
        onNumbers += numbers.Count(it => numbers.Exists(other => other != it && other.Overlaps(it)));
    }

    public override string ToString() =>
        $"{total} numbers: {FormatShare(onBars)} on bars, {FormatShare(onFaces)} on faces, {FormatShare(onNumbers)} on others";

    string FormatShare(int count) => total == 0 ? "none" : $"{100.0 * count / total:0} %";
}
