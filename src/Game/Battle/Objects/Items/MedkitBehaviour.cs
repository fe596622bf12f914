using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A Tea Urn on the road. It pours a few times for whoever of its side stands near, and tips over when it is empty.</summary>
public sealed class MedkitBehaviour : Component
{
    const float GreenZoneFadeTime = 0.8f;

    /// <summary>Behind everybody, on the road.</summary>
    const float ZoneDepth = 198;

    static readonly Color green = new(0.45f, 1, 0.3f, 0.5f);

    Spawner.SpawnInfo spawnInfo = null!;
    Animator animator = null!;
    SpriteRenderer? greenZone;

    public Vector2 XZ => new(Object.WorldPosition.X, Object.WorldPosition.Z);

    /// <summary>One that somebody carries stands at once; others come from the roof rack.</summary>
    public void InitSpawnable(Spawner.SpawnInfo info)
    {
        spawnInfo = info;
        animator = ThingBody.AddTo(Object, CreatureType.item_medkit);
        if (info.SpawnedByUnit != CreatureType.None)
        {
            animator.Play(ClipData.HashIdle);
            OnMedkitDropped();
            return;
        }
        animator.Event += OnMedkitDropped;
        animator.Play(ClipData.HashSpawn, ClipData.StartTime);
    }

    void OnMedkitDropped()
    {
        animator.Event -= OnMedkitDropped;
        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    IEnumerator<float> CoMain()
    {
        GameController.Instance.UnitRegister.Medkits.Add(this);
        int heals = (int)spawnInfo.Spawner!.UnitUpgradesProvider.GetItemParameterValue(
            CreatureType.item_medkit, BattleItemUpgradeManager.UpgradeType.Healing, spawnInfo);
        for (int pulse = 0; pulse < BattleParams.Instance.MedkitHealCount; pulse++)
        {
            if (pulse > 0)
                yield return Timing.WaitForSeconds(BattleParams.Instance.MedkitHealDelaySec);
            animator.Play(ClipData.HashSpecial, ClipData.StartTime);
            HealExplosion.Make(Object.WorldPosition, spawnInfo.Spawner.Team, heals);
            ShowGreenZone();
        }
        yield return Timing.WaitForSeconds(GreenZoneFadeTime);
        HideGreenZone();
        animator.Play(ClipData.HashDeath);
        yield return Timing.WaitForSeconds(animator.Figure!.SecondsOf(ClipData.HashDeath));
        Object.Destroy();
    }

    void ShowGreenZone()
    {
        if (!BattleEffects.IsShown || greenZone != null)
            return;
        var at = Object.WorldPosition;
        var place = new SceneObject("green zone", Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(at.Z), ZoneDepth - at.Z) };
        greenZone = place.Add(new SpriteRenderer
        {
            Sprite = Assets.GetSprite("ui/glow"), Size = HealExplosion.Size with { Y = HealExplosion.Size.Y / 2 } * 1.5f, Tint = green.WithAlpha(0),
        });
        greenZone.TweenAlpha(green.A, GreenZoneFadeTime);
    }

    void HideGreenZone() => greenZone?.TweenAlpha(0, GreenZoneFadeTime);

    protected override void OnDestroy()
    {
        if (GameController.Instance.Exists())
            GameController.Instance.UnitRegister.Medkits.Remove(this);
    }
}
