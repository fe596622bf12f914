namespace Skelmoor;

/// <summary>Effects of what specialists spray, throw and drop.</summary>
public sealed partial class BattleEffects
{
    /// <param name="range">from the unit's feet to the end of the flame</param>
    public Particles? CreateFlamethrowerFire(SceneObject figure, Vector3 nozzle, float range)
    {
        const float seconds = 0.4f;
        if (!IsShown)
            return null;

        return new SceneObject("flame", figure) { Position = nozzle }.Add(new Particles
        {
            Sprite = Assets.GetSprite("stage/flame"),
            Rate = 70,
            Lifetime = new FloatRange(0.7f * seconds, seconds),
            Heading = new FloatRange(-9, 9),
            // The last particles end half the nozzle's distance beyond the range, where they have almost faded.
            Speed = (range - nozzle.X / 2) / seconds,
            Size = new FloatRange(0.8f, 1.3f),
            SizeOverLifetime = (0.3f, 1.5f),
            FadeStart = 0.7f,
        });
    }

    /// <summary>Shows a knife flying to its target. It is fast, because the damage has already been dealt.</summary>
    public void ShowKnife(Vector3 from, Vector3 to)
    {
        const float seconds = 0.12f, height = 28;
        if (!IsShown)
            return;

        var knife = new SceneObject("knife", EffectsParent)
        {
            Position = GetDrawPosition(from, 0, height, -0.05f),
            Scale = new Vector2(MathF.CopySign(1, to.X - from.X), 1),
        };
        knife.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/knife") });
        Tweener.To(() => knife.Position, it => knife.Position = it, GetDrawPosition(to, 0, height, -0.05f), seconds)
            .WithEase(Ease.Linear).LinkedTo(knife).OnComplete(knife.Destroy);
    }

    public static void ShowDroppedShield(Vector3 position, int directionX)
    {
        if (IsShown)
            CorpseManager.SpawnStandingDecal(Assets.RequireSprite("stage/vault-door"), position, directionX);
    }
}
