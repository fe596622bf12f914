using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Shows rewards as chests that the player taps to turn into cards, which then fly to the bars. The rewards are given when the chests
/// appear, so the screen can close at any time.
/// </summary>
public sealed class ChestPlace : Component
{
    public const float DelayBetweenRewards = 0.15f;

    const float Radius = 90, MoveSeconds = 0.35f, FadeDelay = 0.05f;

    static readonly FloatRange secondsBetweenPulses = new(3, 15);

    readonly List<FxLootPackItem> chests = [];
    readonly List<SingleQuestReward> singleRewards = [];
    readonly Queue<SingleQuestReward> leavingCards = [];

    public event Action AllChestsOpened = delegate { };

    /// <summary>Whether the cards are shown immediately, without chests.</summary>
    public bool SkipManualOpen { get; set; }

    /// <summary>Whether the chests fly from the centre to their positions.</summary>
    public bool AnimateChestsMove { get; set; }

    public bool DidOpenAllChests { get; private set; }
    public bool ReadyToSpawnChests { get; private set; }

    /// <summary>Whether all chests are open, and cards are waiting to fly to the bars.</summary>
    public bool HasRewardsToSend => DidOpenAllChests && singleRewards.Count > 0;

    /// <summary>Adds the chests' area in the centre of its parent.</summary>
    public static ChestPlace Add(SceneObject parent) =>
        parent.AddRect("chests", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object.Add<ChestPlace>();

    /// <summary>Returns positions on a circle, anticlockwise from the right. A single chest is in the centre.</summary>
    public static Vector3[] GetChestPositions(int count)
    {
        if (count == 1)
            return [Vector3.Zero];

        var positions = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau / count * i);
            positions[i] = new Vector3(cosine, sine, 0) * Radius;
        }

        return positions;
    }

    /// <summary>Returns positions in an arc above the centre, from the left. A single card is in the centre.</summary>
    public static Vector3[] GetArcPositions(int count)
    {
        const float spacing = 128, top = 52, sag = 44;
        if (count == 1)
            return [Vector3.Zero];

        float middleIndex = (count - 1) / 2f;
        var positions = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            // From -1 on the left to 1 on the right.
            float side = (i - middleIndex) / middleIndex;
            positions[i] = new Vector3(side * middleIndex * spacing, top - sag * side * side, 0);
        }

        return positions;
    }

    /// <summary>Prepares for another opening, and resets both options.</summary>
    public void Prepare()
    {
        SkipManualOpen = false;
        AnimateChestsMove = false;
        DidOpenAllChests = false;
        ReadyToSpawnChests = true;
    }

    public void GiveRewardAndSpawnChests(List<QuestReward> rewards, Vector3[] chestPositions, DropManager.RandomSeed seed)
    {
        if (!ReadyToSpawnChests)
            throw new InvalidOperationException(
                "Chest place not ready to spawn chests. You should call Prepare() and assign instatiate options");

        if (rewards.Count != chestPositions.Length)
            throw new InvalidOperationException($"Rewards.Count ({rewards.Count}) != Positions.Length ({chestPositions.Length})");
        if (SkipManualOpen && AnimateChestsMove)
            throw new InvalidOperationException("Can't animate chests move because chests spawning was skipped");

        ReadyToSpawnChests = false;
        chests.Clear();

        foreach (var (reward, position) in rewards.Zip(chestPositions))
        {
            var center = new Vector2(position.X, position.Y);
            if (SkipManualOpen)
            {
                reward.Give(animate: true, markAsGiven: true, seed);
                SpawnCards(reward, center);
            }
            else
            {
                SpawnChest(reward, center, seed);
            }
        }

        // Cards without chests count as opened.
        CheckAllOpened();
    }

    void SpawnChest(QuestReward reward, Vector2 position, DropManager.RandomSeed seed)
    {
        var chest = FxLootPackItem.Add(Object);
        var rect = chest.Object.Rect;
        chest.InitAndGive(reward, seed);
        chest.Clicked += OnChestClicked;
        chests.Add(chest);

        var arrival = new Sequence().LinkedTo(chest.Object).OnComplete(chest.AnimationStopped);
        if (AnimateChestsMove)
        {
            chest.CanvasGroup.Opacity = 0;
            arrival.Insert(0, rect.TweenAnchoredPosition(position, MoveSeconds).WithEase(Ease.OutBack))
                .Insert(FadeDelay, chest.CanvasGroup.TweenOpacity(1, MoveSeconds).WithEase(Ease.OutQuad));
        }
        else
        {
            rect.AnchoredPosition = position;
            chest.Object.Scale = Vector2.Zero;
            arrival.Append(chest.Object.TweenScale(1, MoveSeconds).WithEase(Ease.OutBack));
        }

        chest.RunRoutineOnSceneObject(CoPulse(chest));
    }

    static IEnumerator<float> CoPulse(FxLootPackItem chest)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(secondsBetweenPulses.GetRandom());
            if (chest.IsClicked)
                yield break;

            chest.DoBubble();
        }
    }

    FxLootPackItem? NextToOpen => chests.Find(chest => chest.CanBeClicked && !chest.IsClicked);

    public bool CanOpenNextItem => NextToOpen != null;

    /// <returns>false if no chest can be opened now</returns>
    public bool OpenNextItem()
    {
        var next = NextToOpen;
        next?.Open();
        return next != null;
    }

    /// <summary>Opens all chests, including those still moving. For a screen that is closed early.</summary>
    public void OpenAll()
    {
        foreach (var chest in chests)
        {
            // A moving chest can't be opened yet.
            chest.AnimationStopped();
            chest.Open();
        }
    }

    void OnChestClicked(FxLootPackItem chest)
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.RewardExplosion());
        SpawnCards(chest.Reward, chest.Object.Rect.AnchoredPosition);
        CheckAllOpened();
    }

    void CheckAllOpened()
    {
        if (!chests.TrueForAll(chest => chest.IsClicked))
            return;

        DidOpenAllChests = true;
        // The next press takes the rewards, which the player hasn't seen yet.
        DoubleClickGuard.IgnoreSecondPress();
        AllChestsOpened();
    }

    /// <summary>A card shows one item, so a chest with two becomes two smaller cards.</summary>
    void SpawnCards(QuestReward reward, Vector2 position)
    {
        const float spacing = 62, crowdedScale = 0.8f;
        var parts = QuestRewardSplit.Split(reward);
        float scale = parts.Count == 1 ? 1 : crowdedScale;
        float left = position.X - (parts.Count - 1) / 2f * spacing;
        foreach (var (i, part) in parts.Index())
            SpawnCard(part, new Vector2(left + i * spacing, position.Y), scale);
    }

    void SpawnCard(QuestReward reward, Vector2 position, float scale)
    {
        var card = SingleQuestReward.Add(Object, TextAnchor.MiddleCenter, position.X, position.Y);
        card.Object.Scale = new Vector2(scale);
        card.Object.Add(new CanvasGroup { BlocksRaycasts = false });
        card.Init(reward, showTopTitle: false);

        // New people have no card here, because their introduction opens immediately.
        if (reward.Units.Count > 0 || reward.UnitSkins.Count > 0)
        {
            Send(card);
            return;
        }

        singleRewards.Add(card);
        card.AppearAnimation();
        FlyingMoneyExplosion.Show(card.Object, card.Object.WorldPosition);
    }

    /// <summary>Lets the cards fly to the bars.</summary>
    /// <param name="immediate">all at once; otherwise one by one, continuing while the screen closes</param>
    public void SendAllRewards(bool immediate)
    {
        singleRewards.ForEach(leavingCards.Enqueue);
        singleRewards.Clear();
        if (immediate)
            SendLeavingCards();
        else
            Timing.RunRoutine(CoSend(), Segment.Frame);
    }

    /// <summary>Lets the cards fly that are still waiting for their turn, because the next rewards need the place.</summary>
    public void SendLeavingCards()
    {
        while (leavingCards.TryDequeue(out var card))
            Send(card);
    }

    IEnumerator<float> CoSend()
    {
        while (leavingCards.TryDequeue(out var card))
        {
            if (!card.Exists())
            {
                Log.Warning("Single reward is null so can't animate flying reward");
                continue;
            }

            Send(card);
            yield return Timing.WaitForSeconds(DelayBetweenRewards);
        }
    }

    static void Send(SingleQuestReward card)
    {
        card.AnimateFlyingReward(card.Reward, FlyingMoney.Options.SkipDelay);
        card.Object.Active = false;
    }

    protected override void OnDisable()
    {
        chests.Clear();
        singleRewards.Clear();
        Object.DestroyChildren();
    }
}
