using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The visual effects of the bus: skid marks and dust, rocking, fire under the bonnet, and the luggage that it finally loses.
/// </summary>
public sealed partial class BattleBus
{
    const float SecondsUntilSmoke = 0.85f;

    /// <summary>Size of the smoke behind the bus. Smaller clouds would be visible one by one.</summary>
    const float TrailSize = 2.5f;

    const float SkidSeconds = 5, SkidFadeSeconds = 3;

    static readonly Vector3[] wheelSmokePositions = [new(-85, -35, 6.9f), new(-65, -55, 6.9f)];

    /// <summary>
    /// The radiator steams from the first scratch on, the bonnet burns at half health, and near the end the cab does too. Each stage has
    /// the positions of its fire, of the smoke in front of the body, and of that behind it.
    /// </summary>
    static readonly CarDamageEffects.FireAndSmokeInitInfo[] damageStages =
    [
        new(100, CarDamageEffects.Steam, new(146, 0, -1), default, default, Smokes: false),
        new(55, CarDamageEffects.Flames((-4, 16, 0.55f)), new(140, -15, -1), new(140, -15, -1), new(144, -50, 1)),
        new(30, CarDamageEffects.Flames((-12, 24, 1.1f), (5, 15, 0.7f), (-56, 9, 0.7f), (-99, 9, 0.85f)),
            new(140, -19, -1), new(140, -40, -1), new(120, -30, 1)),
    ];

    static readonly string[] cargo = ["case", "brolly", "can", "bag", "can", "case", "bag", "brolly", "can", "bag", "case", "can"];

    /// <summary>Positions of the windows, from the door to the rear.</summary>
    static readonly float[] windowPositions = [85, 63, 41, 19, -3];

    static readonly Color sootColor = Color.FromHex("6b5c64");

    readonly List<FxBlackSmoke> smokes = [];
    CarDamageEffects damageEffects = null!;
    RoutineHandle? smokeRoutine;

    public override SceneObject WheelsTransform
    {
        get
        {
            if (Presenter.Wheels == null)
                Log.Warning("Not found wheels transform in bus");

            return Presenter.Wheels?.Object ?? Object;
        }
    }

    protected override IReadOnlyList<Vector3> WheelsDustOffsets { get; } = [new(-227, -18, -0.5f), new(0, -18, -0.5f)];

    void InitDamageEffects()
    {
        damageEffects = Object.Add<CarDamageEffects>();
        damageEffects.InitFireAndSmoke(FxBlackSmoke.Thick, damageStages,
            Presenter.Skin.LayerFront.Object, Presenter.Skin.LayerBack.Object, dirX: 1);
    }

    void ShowDamage()
    {
        if (BattleEffects.IsShown)
            damageEffects.UpdateEffects(BusBehaviour.HealthPoints);
    }

    /// <summary>Adds a skid mark and clouds of dust to the arrival.</summary>
    void ShowSkid(Sequence arrival)
    {
        if (!BattleEffects.IsShown)
            return;

        var frontWheelOffset = WheelsDustOffsets[^1];
        var position = WheelsTransform.WorldPosition + frontWheelOffset;
        var skidMark = new SceneObject("skid", Object.Parent)
        {
            Position = position with { Z = NearSideZ + ShadowZ },
            Scale = new Vector2(0, 1),
        };
        skidMark.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/skid") })
            .TweenAlpha(0, SkidFadeSeconds).WithDelay(SkidSeconds).OnComplete(skidMark.Destroy);

        arrival.Insert(0, skidMark.TweenScale(1, ArrivalSeconds).WithEase(Ease.OutCubic));
        arrival.InsertCallback(0.1f, () => SpawnDust(small: true));
        arrival.InsertCallback(0.3f, () => SpawnDust(small: true));
        arrival.InsertCallback(braking.TimeStartSlow, () => SpawnDust(small: false));
    }

    /// <summary>Rocks the body of the bus, unless the bus is waiting.</summary>
    protected override void UpdateCarcass()
    {
        if (CarState == State.Waiting)
            LayerEffects?.StopRolling();
        else
            LayerEffects?.StartRolling(Tween.Endless);
    }

    public override void ShakeCarcassOnHit() => LayerEffects?.StartRollingTouch();

    public override void StartSmokeRolling() => Presenter.StartSmokeRolling();

    public override void Jump() => LayerEffects?.Jump();

    protected override void UpdateWheelsAnimation()
    {
        if (Presenter.Wheels is { } wheels)
            // The values of the enum are speeds: 1 forwards, -1 backwards.
            wheels.SetAnimationSpeed((int)GetWheelsAnimationState());
        else
            Log.Error("Trying to update wheels animation, but wheels not found");
    }

    void StartSmoke()
    {
        foreach (var position in wheelSmokePositions)
        {
            var smoke = FxBlackSmoke.Thick.Create(holder, position).Require<FxBlackSmoke>();
            smoke.Setup(FxBlackSmoke.SmokeSettings.BusPartSmoke);
            smoke.Object.Scale = new Vector2(TrailSize);
            smokes.Add(smoke);
        }

        foreach (var smoke in Presenter.SmokeByParts)
            smoke.StartSmoke(FxBlackSmoke.SmokeSettings.BusPartSmoke);
    }

    void StopSmoke()
    {
        Timing.KillAndNull(ref smokeRoutine);
        foreach (var smoke in smokes)
            smoke.Object.Destroy();

        smokes.Clear();
        foreach (var smoke in Presenter.SmokeByParts)
            smoke.StopSmoke();
    }

    /// <summary>
    /// Shows the effect of an explosion on the bus, which jumps and gets blacker. The first one also breaks windows, scatters cargo and
    /// changes the destination sign.
    /// </summary>
    /// <param name="number">from 0</param>
    public void ShowBlastDamage(int number)
    {
        _ = new Sequence()
            .Append(holder.TweenAngle(number % 2 == 0 ? 3 : 1.8f, 0.1f).WithEase(Ease.OutCubic))
            .Append(holder.TweenAngle(0, 0.28f).WithEase(Ease.OutBounce));

        if (number == 0)
        {
            Presenter.Skin.TakeOutOfService();
            BurstWindows();
            ScatterCargo();
        }

        foreach (var piece in Presenter.Skin.Object.GetInChildren<SpriteRenderer>())
            piece.Tint = Color.Lerp(piece.Tint, sootColor, 0.25f);
    }

    void BurstWindows()
    {
        var group = new SceneObject("bursting windows", holder) { Position = new Vector3(0, 2, -2) };
        foreach (float x in windowPositions)
            BlastChain.Fireball.Create(group, new Vector3(x, 0, 0)).Scale = new Vector2(0.35f);

        group.Add<CarGroupExplosion>().Explode();
    }

    void ScatterCargo()
    {
        var roofRack = holder.WorldPosition + new Vector3(30, 50, 0);
        var blow = new SceneObject("cargo", Object.Parent) { Position = roofRack with { Z = 0 } };
        foreach (string name in cargo)
        {
            var piece = new SceneObject(name, blow);
            piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/cargo-" + name) }).TweenAlpha(0, 0.4f).WithDelay(0.6f);
            piece.TweenAngle(GameRandom.Shared.Next(-720, 720), 1);
        }

        // Throws the pieces that exist by now.
        blow.Add<CargoBlow>();
    }
}
