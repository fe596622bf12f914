namespace Skelmoor;

/// <summary>Effects of zombies' special attacks, and the mark that warns of them.</summary>
public sealed partial class BattleEffects
{
    const float WarningOffsetY = 5;
    const int ShielderPuffs = 10, ReachCrosses = 8;

    /// <summary>Shows a mark over a unit that is about to be hurt from a distance. Bases are too large to need one.</summary>
    public void ShowHitWarning(ICommonBehaviour victim)
    {
        if (!IsShown || victim is not CommonUnitBehaviour unit)
            return;

        var marker = ShowOn(unit, "fxOmen", new Vector3(0, unit.SpawnBarOffset + WarningOffsetY, 0));
        // The mark covers the unit's speech balloon.
        marker.Require<FigureRenderer>().Order = BalloonsOrder + 1;
    }

    public void ShowWitchCry(CommonUnitBehaviour witch)
    {
        const string figure = "fxWitchCry";
        if (!IsShown)
            return;

        var cry = ShowOn(witch, figure, new Vector3(0, Figures.Get(figure).Elevation, -0.02f));
        cry.Scale = witch.Scale;
    }

    /// <summary>Shows a figure that moves along with the unit.</summary>
    static SceneObject ShowOn(CommonUnitBehaviour unit, string figure, Vector3 position)
    {
        var effect = new SceneObject(figure, unit.BattleUnit.SpriteContainer) { Position = position };
        Build(effect, new EffectStyle(figure));
        return effect;
    }

    /// <param name="radius">range of the shields</param>
    public void ShowShielderSmoke(Vector3 position, int radius)
    {
        if (!IsShown)
            return;

        SpawnDust(position);
        for (int i = 0; i < ShielderPuffs; i++)
            new SceneObject("smoke", EffectsParent) { Position = position }.Add<ShielderSmoke>().Init(radius / 2);

        BattleDebugEffects.ShowCircle(position, radius, EffectsParent, ReachCrosses, Color.FromHex("ff0000"), autoKill: true);
    }
}
