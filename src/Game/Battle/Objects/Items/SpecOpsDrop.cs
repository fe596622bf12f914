/*
 * Plays a fixed sequence in one routine: the flare lights up, smoke rises, a parachutist's picture
 * comes down, and a real unit takes its place before the flare burns out. From InitSpawnable until
 * then, the unit register holds a delayed spawn for the team. The flag isPending makes sure that
 * this entry is given back once, either after the landing or in OnDisable if the drop is removed
 * early.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A flare on the road, and the parachutist who lands there. Until then he counts as being on the way.</summary>
public sealed class SpecOpsDrop : Component, ISpawnable
{
    const CreatureType UnitId = CreatureType.h_specops;
    const float SpawnDelay = 0.8f;

    static readonly Vector3 smokeOffset = new(4, 6, 0.1f);

    Spawner.SpawnInfo spawnInfo = null!;
    SceneObject sprites = null!;
    bool isPending;

    Spawner Spawner => spawnInfo.Spawner;

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo)
    {
        this.spawnInfo = spawnInfo;
        GameController.Instance.UnitRegister.RegisterUnitWithDelayedSpawn(Spawner.Team);
        isPending = true;
        sprites = new SceneObject("sprites", Object);
        sprites.Add<ApplySpriteOffsetY>();
        this.RunRoutineOnSceneObject(WaitAndSpawn(), Segment.FixedStep);
    }

    protected override void OnDisable() => UnregisterUnitWithDelayedSpawn();

    void UnregisterUnitWithDelayedSpawn()
    {
        // The flag is tested first because Spawner reads spawnInfo, which is null until
        // InitSpawnable.
        if (isPending && GameController.Instance.Exists())
            GameController.Instance.UnitRegister.UnregisterUnitWithDelayedSpawn(Spawner.Team);

        isPending = false;
    }

    IEnumerator<float> WaitAndSpawn()
    {
        var flare = AddFigure(Figures.Get("fxFlare"));
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayFlare());
        yield return Timing.WaitFor(CoPlay(flare, ClipData.HashSpawn));
        flare.Play(ClipData.HashIdle);

        var smoke = GameController.Instance.BattleEffects.CreateBlackSmoke(sprites);
        smoke?.Object.Position = smokeOffset;
        yield return Timing.WaitForSeconds(SpawnDelay);

        var parachutist = AddFigure(Spawner.LoadUnitDataItem(UnitId)!);
        // A direction of -1 mirrors the picture.
        parachutist.Object.Scale = new Vector2(spawnInfo.Options.SpawnLookDirectionX, 1);
        yield return Timing.WaitFor(CoPlay(parachutist, ClipData.HashSpawn));
        parachutist.Object.Destroy();
        // The unit is spawned before the delayed spawn is given back, so that the team isn't
        // without both in between.
        Spawner.SpawnUnit(new Spawner.Options(UnitId, Object.WorldPosition.X, Object.WorldPosition.Z, spawnInfo.Options.Level));
        UnregisterUnitWithDelayedSpawn();

        // The smoke is still thinning out when the flare is removed.
        smoke?.Object.SetParent(GameController.Instance.BattleEffects.EffectsParent);
        smoke?.Kill();
        yield return Timing.WaitFor(CoPlay(flare, ClipData.HashDeath));
        Object.Destroy();
    }

    /// <summary>
    /// Each figure gets its own container, so the parachutist can be mirrored and destroyed without
    /// touching the flare.
    /// </summary>
    Animator AddFigure(Figure figure)
    {
        var container = new SceneObject(figure.Name, sprites);
        var animator = container.Add(new Animator { Figure = figure, UpdateMode = UpdateMode.FixedStep });
        container.Add<FigureRenderer>();
        return animator;
    }

    static IEnumerator<float> CoPlay(Animator animator, int clip)
    {
        animator.Play(clip);
        while (animator.NormalizedTime < 1)
            yield return Timing.WaitForFrame;
    }
}
