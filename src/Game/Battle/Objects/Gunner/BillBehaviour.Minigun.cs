using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The minigun in the roof, which a full rage bar sets off. It fires at anybody for as long as the rage lasts.</summary>
public sealed partial class BillBehaviour
{
    /// <summary>Every so many shots a word says how loud it is.</summary>
    const int ShotsPerWord = 3;
    const float WordAhead = -25, WordAbove = 42;

    /// <summary>Without a target the gunner fires into the road before the barricade.</summary>
    const float PloughedRoad = 300;
    const float ChestHeight = 24;

    FxBusDamage? minigunFx;
    FxMinigun? minigunLooks;
    int clipAppearMinigun, clipDisappearMinigun, clipFireMinigun;
    bool isMinigunRequested;
    int minigunShots;

    /// <summary>Health that this burst has taken of each boss.</summary>
    readonly Dictionary<ICommonBehaviour, int> takenOfBosses = [];

    /// <summary>From the moment when it is asked for until it has fired its last shot.</summary>
    public bool IsMinigunOut => isMinigunRequested && !isBattleEnded || CurrentState == AnimState.FireMinigun;

    IEnumerator<float> CoFireMinigun()
    {
        nextState = AnimState.HidingMinigun;
        isMinigunRequested = false;
        if (!isBattleEnded)
        {
            minigunShots = 0;
            takenOfBosses.Clear();
            minigunLooks ??= FxMinigun.Make(BattleUnit.Animator);
            BattleUnit.PlayClip(clipFireMinigun, OnMinigunTriggered);
            yield return Timing.WaitFor(CoSpendRage(XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun].ActionTime));
            BattleUnit.ClearEventDelegate(clipFireMinigun);
            BattleUnit.AudioSource.Stop();
            minigunLooks?.CoolDown();
        }
        XRayManager.Instance.DeactivateSpecial();
    }

    /// <summary>
    /// The rage bar is the minigun's clock: rage from enemies killed in the meantime is lost. Once the battle is decided, the gunner is
    /// needed at the wheel, or has something to say on the road.
    /// </summary>
    IEnumerator<float> CoSpendRage(float actionTime)
    {
        var rage = resourceManager.Rage;
        for (float elapsed = 0; elapsed < actionTime && !isBattleEnded;)
        {
            elapsed += Clock.Step;
            rage.Resource = (int)(Math.Max(0, 1 - elapsed / actionTime) * rage.MaxValue);
            yield return Timing.WaitForFrame;
        }
    }

    void OnMinigunTriggered()
    {
        Fire(spawnBullet: false, playSound: false);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayMinigun(BattleUnit.AudioSource));
        var effects = GameController.Instance.BattleEffects;
        if (minigunShots++ % ShotsPerWord == 0)
            (minigunFx ??= effects.MakeBusDamage(BattleUnit.SpriteContainer, new Vector3(WordAhead, WordAbove, 0)))?.Spawn();
        effects.Shaker?.ShakeOnBulletShot();
        if (Targeter.GetRandomTargetForLeftTeamBillMinigun() is not { } target)
        {
            var missed = AnywhereOnRoad();
            effects.ShowBulletHit(missed);
            minigunLooks?.ShowShot(missed);
            return;
        }
        minigunLooks?.ShowShot(target.XYZ + new Vector3(0, ChestHeight, 0));
        SetTarget(target);
        var minigun = XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun];
        int damage = minigun.GetShotDamage(BusManager.Instance.Damage);
        if (UnitsManager.IsBoss(target.CreatureType))
            HitBoss(target, damage, minigun.BossShare);
        else
            DoAttack(target, damage);
        SetTarget(null);
    }

    /// <summary>A boss has to be fought: once a burst has taken its share, the bullets only strike sparks.</summary>
    void HitBoss(ICommonBehaviour boss, int damage, float mostOfHealth)
    {
        var health = boss.Creature!.HealthPoints;
        int taken = takenOfBosses.GetValueOrDefault(boss), left = (int)(mostOfHealth * health.Max) - taken;
        if (left <= 0)
        {
            (boss as CommonUnitBehaviour)?.SpawnSpark(MoveDirectionX);
            return;
        }
        int before = health.Current;
        DoAttack(boss, Math.Min(damage, left));
        takenOfBosses[boss] = taken + before - health.Current;
    }

    static Vector3 AnywhereOnRoad() => new(
        GameController.BarricadePosition.X - PloughedRoad * Luck.Shared.NextSingle(),
        0, GameController.RoadMaxZ * Luck.Shared.NextSingle());
}
