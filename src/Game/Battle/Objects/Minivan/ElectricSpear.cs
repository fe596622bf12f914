namespace Skelmoor;

/// <summary>Occasionally shows a spark at the tip of an electrified object.</summary>
public sealed class ElectricSpear : Component, IFixedStepHandler
{
    /// <summary>The chance of a spark per step: about one every quarter of a minute.</summary>
    const float SparkChance = 0.001f;

    const float SparkSize = 0.4f;

    const float SparkDepthOffset = 0.05f;

    /// <summary>The position of the tip, relative to the foot of the spear.</summary>
    public required Vector2 Tip { get; init; }

    public void OnFixedStep()
    {
        // Only an effect, so this doesn't use the battle's dice.
        if (GameRandom.Shared.NextSingle() < SparkChance)
            Spark();
    }

    void Spark()
    {
        var tip = Vector2.Transform(Tip, Object.World);
        float depth = Object.WorldDepth;
        var position = new Vector3(tip.X, tip.Y - ApplySpriteOffsetY.Get(depth), depth);
        var spark = GameController.Instance.BattleEffects.Show("fxBigSpark", position, x: 0, y: 0, z: -SparkDepthOffset);
        spark?.Scale = new Vector2(SparkSize);
    }
}
