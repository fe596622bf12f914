namespace Skelmoor;

/// <summary>Lets a spark jump now and then from the tip of something that is under current.</summary>
public sealed class ElectricSpear : Component, IFixedStep
{
    /// <summary>The chance of a spark at each step: one in a quarter of a minute.</summary>
    const float SparkChance = 0.001f;

    const float SparkSize = 0.4f;

    const float SparkNearer = 0.05f;

    /// <summary>The place of the tip, from the spear's foot.</summary>
    public required Vector2 Tip { get; init; }

    public void OnFixedStep()
    {
        // Only a picture, so the battle's dice have no say.
        if (Luck.Shared.NextSingle() < SparkChance)
            Spark();
    }

    void Spark()
    {
        var tip = Vector2.Transform(Tip, Object.World);
        float depth = Object.WorldDepth;
        var at = new Vector3(tip.X, tip.Y - ApplySpriteOffsetY.Get(depth), depth);
        GameController.Instance.BattleEffects.Show("fxBigSpark", at, 0, 0, -SparkNearer)?.Scale = new Vector2(SparkSize);
    }
}
