namespace Skelmoor;

/// <summary>One flame on a unit or on its corpse, which soon goes out.</summary>
public sealed class FxBurning : Component
{
    public const float BurnTime = 0.6f;

    static readonly int hashBurning2 = ClipData.Hash(ClipData.Burning2);

    Animator animator = null!;

    public static FxBurning Create() => new SceneObject("flame", GameController.Instance.BattleEffects.EffectsParent).Add<FxBurning>();

    protected override void OnCreate()
    {
        animator = Object.Add(new Animator { Figure = Figures.Get("fxBurning") });
        Object.Add<FigureRenderer>();
    }

    /// <param name="target">a place on the road</param>
    /// <param name="moving">true for a standing unit, false for a corpse</param>
    public void Ignite(Vector3 target, bool moving)
    {
        var random = GameRandom.Shared;
        animator.Play(random.Next(2) == 1 ? hashBurning2 : ClipData.HashFx);
        // Up the body of a standing unit, or along a corpse.
        int x = moving ? random.Next(-4, 0) : random.Next(-10, 10);
        int y = moving ? random.Next(0, 20) : random.Next(-5, 5);
        Object.WorldPosition = target + new Vector3(x, y + ApplySpriteOffsetY.Get(target.Z), -0.01f);
        Object.DestroyAfter(BurnTime);
    }
}
