namespace Skelmoor;

/// <summary>An action triggered by activating its object. It only happens the first time.</summary>
public abstract class TLSpawnOnce : Component
{
    bool spawned;

    protected override void OnEnable()
    {
        if (spawned)
            return;

        spawned = true;
        Spawn();
    }

    protected abstract void Spawn();
}

/// <summary>Starts another cutscene.</summary>
public sealed class TLPlayCutscene(string cutsceneName, bool isMainCutscene, bool destroyThisCutscene) : Component
{
    protected override void OnEnable()
    {
        var manager = CutsceneManager.Instance!;
        if (destroyThisCutscene)
            manager.DestroyCutscene(Object.GetInParents<Cutscene>()!);

        manager.Play(new CutsceneManager.CutsceneId(cutsceneName), isMainCutscene);
    }
}

/// <summary>Shows the driver ("Bill") large on the screen with a speech, and pauses the main cutscene until she has left.</summary>
public sealed class TLShowBigBill(string balloonDescId, BalloonAppear.Selection balloonSelection) : Component
{
    Cutscene? cutscene;
    DriverMenu? driverMenu;

    protected override void OnEnable()
    {
        cutscene = CutsceneManager.Instance!.MainCutscene;
        driverMenu = GameController.Instance.HudOrNull?.DriverMenu;
        if (cutscene == null || driverMenu == null || balloonDescId == "")
            return;

        cutscene.Director.Pause();
        driverMenu.Balloon.BalloonDescId = balloonDescId;
        driverMenu.Driver.CharacterDisappeared += Resume;
        driverMenu.BeginDriverAppearing(balloonSelection);
    }

    protected override void OnDisable() => driverMenu?.Driver.CharacterDisappeared -= Resume;

    void Resume()
    {
        if (cutscene.Exists())
            cutscene.Director.Resume();
    }
}

/// <summary>Shakes the cutscene's camera, at most until the cutscene ends.</summary>
public sealed class TLShakeCamera(float duration = 2, float strength = 1) : Component
{
    CameraController? shaker;

    protected override void OnEnable()
    {
        shaker = CutsceneManager.Instance!.OwnShaker ?? GameController.Instance.BattleEffects.Shaker;
        shaker?.ShakeOnGroundHit(duration, strength);
    }

    protected override void OnDestroy() => shaker?.StopShake();
}

/// <summary>Makes noise on the road, which only scares off the crows. It wakes no zombies, whatever its volume.</summary>
public sealed class TLMakeSomeNoise(int volume = 1) : Component
{
    protected override void OnEnable() => Events.Instance.RaiseBattleNoise(volume);
}

/// <summary>Makes the bus in the battle smoke and shake, or jump.</summary>
public sealed class TLBusAnimation(TLBusAnimation.AnimationType busAnimation) : Component
{
    public enum AnimationType { None, SmokeRolling, Jump }

    protected override void OnEnable()
    {
        if (busAnimation == AnimationType.SmokeRolling)
            GameController.Instance.BattleBus.StartSmokeRolling();
        else if (busAnimation == AnimationType.Jump)
            GameController.Instance.BattleBus.Jump();
        else
            Log.Warning("Unexpected animation for bus: " + busAnimation);
    }
}

/// <summary>Plays a sound of the battle's set. It continues after this object is deactivated.</summary>
public sealed class TLPlaySound(Action<SoundsBattle, AudioSource> play) : Component
{
    /// <summary>The source to use, if a track changes its volume; null creates one.</summary>
    public AudioSource? Source { get; init; }

    protected override void OnEnable()
    {
        // A skipped cutscene is paused and jumps to its end. Its sounds would be heard over what follows.
        bool isSkipped = Object.GetInParents<Director>() is { State: Director.PlayState.Paused };
        if (isSkipped)
            return;

        var source = Source ?? Object.Parent.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });
        SoundManager.TryPlayOn<SoundsBattle>(sounds => play(sounds, source));
    }
}

/// <summary>Applies a preset to the smoke on the same object, once it exists.</summary>
public sealed class TLConfigureBlackSmoke(FxBlackSmoke.SmokeSettings blackSmokeSettings) : Component
{
    protected override void OnStart() => Object.Require<FxBlackSmoke>().Setup(blackSmokeSettings);
}
