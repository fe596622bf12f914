using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The minigun on the roof, which full rage activates. It fires at random enemies until the rage is used up.</summary>
public sealed partial class BillBehaviour
{
    /// <summary>Number of shots per drawn word such as "TAKKA!".</summary>
    const int ShotsPerWord = 3;
    const float WordOffsetX = -25, WordOffsetY = 42;

    /// <summary>How far in front of the barricade the shots may hit the road if there is no target.</summary>
    const float StrayShotRange = 300;
    const float ChestHeight = 24;

    FxBusDamage? minigunFx;
    FxMinigun? minigunVisuals;
    int clipAppearMinigun, clipDisappearMinigun, clipFireMinigun;
    bool isMinigunRequested;
    int minigunShots;

    /// <summary>Damage of this burst to each boss.</summary>
    readonly Dictionary<ICommonBehaviour, int> damageToBosses = [];

    /// <summary>Whether the minigun is firing or has been requested.</summary>
    public bool IsMinigunInUse
    {
        get
        {
            // A request isn't carried out any more once the battle is decided.
            bool isComing = isMinigunRequested && !isBattleEnded;
            return isComing || CurrentState == AnimState.FireMinigun;
        }
    }

    static XRayManager.SpecialsInfo Minigun => XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun];

    IEnumerator<float> CoFireMinigun()
    {
        nextState = AnimState.HidingMinigun;
        isMinigunRequested = false;

        if (!isBattleEnded)
        {
            minigunShots = 0;
            damageToBosses.Clear();
            minigunVisuals ??= FxMinigun.Create(BattleUnit.Animator);
            BattleUnit.PlayClip(clipFireMinigun, OnMinigunShotTriggered);
            yield return Timing.WaitFor(CoSpendRage(Minigun.ActionTime));
            BattleUnit.ClearEventDelegate(clipFireMinigun);
            BattleUnit.AudioSource.Stop();
            minigunVisuals?.ShowSmoke();
        }

        XRayManager.Instance.DeactivateSpecial();
    }

    /// <summary>Empties the rage bar gradually, until it is empty or the battle is over. Rage gained meanwhile is lost.</summary>
    IEnumerator<float> CoSpendRage(float actionTime)
    {
        var rage = resourceManager.Rage;
        float elapsed = 0;
        while (elapsed < actionTime && !isBattleEnded)
        {
            elapsed += Clock.Step;
            float remainingShare = Math.Max(0, 1 - elapsed / actionTime);
            rage.Resource = (int)(remainingShare * rage.MaxValue);
            yield return Timing.WaitForFrame;
        }
    }

    void OnMinigunShotTriggered()
    {
        DidFire = true;
        Fire(spawnBullet: false, playSound: false);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayMinigun(BattleUnit.AudioSource));

        var effects = GameController.Instance.BattleEffects;
        if (minigunShots % ShotsPerWord == 0)
        {
            minigunFx ??= effects.CreateDamageWords(BattleUnit.SpriteContainer, new Vector3(WordOffsetX, WordOffsetY, 0));
            minigunFx?.Spawn();
        }

        minigunShots++;
        effects.Shaker?.ShakeOnBulletShot();

        if (Targeter.GetRandomTargetForLeftTeamBillMinigun() is not { } target)
        {
            var missPosition = GetRandomRoadPoint();
            effects.ShowBulletHit(missPosition);
            minigunVisuals?.ShowShot(missPosition);
            return;
        }

        minigunVisuals?.ShowShot(target.XYZ + new Vector3(0, ChestHeight, 0));
        SetTarget(target);

        int damage = Minigun.GetShotDamage(BusManager.Instance.Damage);
        if (UnitsManager.IsBoss(target.CreatureType))
            HitBoss(target, damage, Minigun.BossShare);
        else
            DoAttack(target, damage);

        SetTarget(null);
    }

    /// <summary>Damages a boss, up to this burst's limit. After that the bullets only make sparks.</summary>
    void HitBoss(ICommonBehaviour boss, int damage, float maxHealthShare)
    {
        var health = boss.Creature!.HealthPoints;
        int damageTaken = damageToBosses.GetValueOrDefault(boss);
        int allowedDamage = (int)(maxHealthShare * health.Max) - damageTaken;
        if (allowedDamage <= 0)
        {
            (boss as CommonUnitBehaviour)?.SpawnSpark(MoveDirectionX);
            return;
        }

        int before = health.Current;
        DoAttack(boss, Math.Min(damage, allowedDamage));
        damageToBosses[boss] = damageTaken + before - health.Current;
    }

    static Vector3 GetRandomRoadPoint() => new(
        GameController.BarricadePosition.X - StrayShotRange * GameRandom.Shared.NextSingle(),
        0, GameController.RoadMaxZ * GameRandom.Shared.NextSingle());
}
