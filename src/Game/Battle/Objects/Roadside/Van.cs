using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A closed van beside the road that rocks now and then. Two taps burst its doors: zombies jump out, and its load is shown. The player
/// gets the load only if he wins the battle, and then the van stays open.
/// </summary>
public sealed class Van : Component
{
    const int TapsToOpen = 2;
    const float ExtraSpawnRadiusX = 25, ExtraSpawnMinZ = 65;
    const float SecondsBetweenSpawns = 0.1f, SecondsUntilPickUp = 1.5f;
    const float TapSize = 96;

    static readonly FloatRange pauseSeconds = new(10, 180);

    /// <summary>The middle of the tap area, which covers the whole van. The van's own position is below its doors.</summary>
    static readonly Vector3 tapMiddle = new(17, 30, 0);

    static readonly int clipRocking = ClipData.Hash("Touch_Cycle"), clipTouch = ClipData.Hash("Touch");
    static readonly int clipOpening = ClipData.Hash("Opening"), clipOpen = ClipData.Hash("Open");

    Animator animator = null!;
    SceneObject? vanButton;
    MissionInfo.ExtraCar car = null!;
    int touches;

    public bool IsClosed => touches < TapsToOpen;

    bool IsMoving => animator.State != ClipData.HashIdle;

    static GameController Battle => GameController.Instance;

    public void Init(bool isOpenedBefore, MissionInfo info)
    {
        car = info.ExtraCarInfo;
        animator = ItemBody.AddTo(Object, "van");
        animator.Play(isOpenedBefore ? clipOpen : ClipData.HashIdle);

        if (isOpenedBefore)
        {
            touches = TapsToOpen;
            return;
        }

        animator.Event += OnAnimationEnded;
        this.RunRoutineOnSceneObject(DoShake(), Segment.FixedStep);
    }

    protected override void OnStart()
    {
        if (!IsClosed)
            return;

        // Delayed, because a tap needs the battle's camera, which is created after the van.
        var body = new SceneObject("body", animator.Object) { Position = tapMiddle };
        vanButton = TapArea.AddButtonTo(body, TapSize, OnVanDoorsClicked);
    }

    IEnumerator<float> DoShake()
    {
        while (true)
        {
            // Rocking affects the fight, because the van ignores taps meanwhile. So the pauses come from the battle's dice.
            yield return Timing.WaitForSeconds(Battle.Dice.Range(pauseSeconds.Low, pauseSeconds.High));
            if (!IsClosed)
                yield break;

            if (!IsMoving)
                yield return Timing.WaitFor(CoRock(clipRocking));
        }
    }

    IEnumerator<float> CoRock(int clip)
    {
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.PlayVanKick());
        animator.Play(clip);

        while (animator.NormalizedTime < 1)
            yield return Timing.WaitForFrame;

        animator.Play(IsClosed ? ClipData.HashIdle : clipOpening);
    }

    /// <summary>Rocks the van, and opens it at the second tap. Taps are ignored while it moves.</summary>
    public void OnVanDoorsClicked()
    {
        bool isCharacterTalking = Battle.Stripes is { Active: true };
        // The result of a decided battle has already been saved without the van.
        bool isDecided = !Battle.IsInProgress;
        if (isCharacterTalking || isDecided)
            return;
        if (!IsClosed || IsMoving)
            return;

        touches++;
        if (touches == TapsToOpen)
        {
            vanButton?.Destroy();
            Battle.ExtraCarsManager!.SetNeedExtraReward();
        }

        this.RunRoutineOnSceneObject(CoRock(clipTouch), Segment.FixedStep);
    }

    /// <summary>Called when the doors burst: only the clip of the opening has an event.</summary>
    void OnAnimationEnded() => this.RunRoutineOnSceneObject(ExtraSpawn(), Segment.FixedStep);

    IEnumerator<float> ExtraSpawn()
    {
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.BarrelExplosion());

        foreach (var card in Spawner.ParseDeckFromString(car.ExtraWave).Where(it => it.Type == DeckItem.ItemType.Creature))
        {
            var position = GetRandomExtraPosition();
            Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(card.CreatureType, position.X, position.Z, card.Level));
            Battle.BattleEffects.SpawnDust(position, small: true);
            yield return Timing.WaitForSeconds(SecondsBetweenSpawns);
        }

        // Only shown here. The player gets the load if he wins the battle.
        var reward = QuestReward.Parse(car.ExtraReward);
        foreach (var item in reward.Items.Keys)
        {
            FxLootItem.Create(GetRandomExtraPosition()).Init(item, itemCount: 1, SecondsUntilPickUp, giveItemOnOpen: false);
            yield return Timing.WaitForSeconds(SecondsBetweenSpawns);
        }

        foreach (var part in reward.CarParts.Keys)
        {
            FxLootItem.Create(GetRandomExtraPosition()).Init(part, itemCount: 1, SecondsUntilPickUp);
            yield return Timing.WaitForSeconds(SecondsBetweenSpawns);
        }
    }

    public Vector3 GetRandomExtraPosition() => new(
        Object.WorldPosition.X + Battle.Dice.Range(-ExtraSpawnRadiusX, ExtraSpawnRadiusX), 0,
        Battle.Dice.Range(ExtraSpawnMinZ, GameController.RoadMaxZ));
}
