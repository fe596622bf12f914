using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The button that slides in when the player meets a new kind of enemy in battle. A tap pauses the battle and shows the photos one by one.
/// </summary>
public sealed class NewUnitBattleButton : Component, IFrameHandler
{
    const float ShownX = -26, HiddenX = 30, SlideSeconds = 0.3f, ShakePause = 2;

    readonly GameController battle = GameController.Instance;

    /// <summary>The enemies whose photos haven't been shown yet, with the variants of their appearance.</summary>
    readonly Queue<(CreatureType Type, int Variant)> unitsToPresent = new();

    SceneObject button = null!;
    bool nowShowing;
    Tweener? slideTween;

    bool ShouldShow => unitsToPresent.Count > 0 && CanInterruptBattle;

    bool CanInterruptBattle => battle.IsInProgress && !battle.WasFinalWave && !battle.TutorialManager.IsTutorialUIActive;

    public static NewUnitBattleButton Add(SceneObject panel) => panel.AddStretched("new enemy").Object.Add<NewUnitBattleButton>();

    protected override void OnCreate()
    {
        var roundButton = Object.AddRoundButton("icons/menu_book", TextAnchor.UpperRight, HiddenX, -66, scale: 1, iconScale: 0.9f);
        roundButton.Face.AddNewMark(TextAnchor.UpperLeft, 4, -5);
        roundButton.Clicked = () => this.RunRoutineOnSceneObject(CoShowPhotos(), Segment.Realtime);
        button = roundButton.Object;
        button.Active = false;

        new Sequence()
            .AppendInterval(ShakePause)
            .Append(button.TweenAngle(14, 0.08f))
            .Append(button.TweenAngle(0, 0.7f).WithEase(Ease.OutElastic))
            .WithLoops();

        ZombiepediaManager.Instance.UnitFound += AddUnitToPresent;
    }

    protected override void OnDestroy() => ZombiepediaManager.Instance.UnitFound -= AddUnitToPresent;

    void AddUnitToPresent(CreatureType type)
    {
        // The photo shows the enemy's appearance in this battle.
        var enemy = battle.UnitRegister.RightUnits.OfType<CommonUnitBehaviour>().FirstOrDefault(it => it.CreatureType == type);
        unitsToPresent.Enqueue((type, enemy?.SpawnInfo.Options.Variant ?? 0));
    }

    public void OnFrame()
    {
        if (nowShowing == ShouldShow)
            return;

        nowShowing = ShouldShow;
        button.Active = true;
        TweenUtils.KillAndNull(ref slideTween);

        var target = button.Rect.AnchoredPosition with { X = nowShowing ? ShownX : HiddenX };
        slideTween = button.Rect.TweenAnchoredPosition(target, SlideSeconds)
            .WithEase(Ease.OutBack).On(TweenClock.Unscaled).OnComplete(() => button.Active = nowShowing);
    }

    IEnumerator<float> CoShowPhotos()
    {
        if (!ShouldShow || !MenuManager.Instance.AllMenusAreClosedAndNotBusy)
            yield break;

        EventSystem.Select(null);
        battle.PauseBattle(nameof(NewUnitBattleButton));

        while (ShouldShow)
        {
            var (type, variant) = unitsToPresent.Dequeue();
            yield return Timing.WaitFor(MenuManager.Instance.CoPresentMenuAndWaitUntilFinished<NewUnitFotoMenu>(
                menu => menu.Init(type, variant), MenuManager.PresentMenuOptions.RealtimeUpdate));
        }

        battle.ResumeBattle(nameof(NewUnitBattleButton));
    }
}
