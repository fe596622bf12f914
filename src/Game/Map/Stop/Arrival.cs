using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The bus is back at its stop: what the player has earned bursts from its door and flies to the bars, and then his gifts are handed to him
/// one by one.
/// </summary>
sealed class Arrival : Component
{
    /// <summary>The picture has to fade in first.</summary>
    const float SecondsUntilFlight = 0.5f;

    /// <summary>From the middle of the picture.</summary>
    static readonly Vector2 door = new(42, -56);

    /// <summary>He may drive on: no gift is left behind. Things may still be in the air.</summary>
    public required Action Settled { get; init; }

    static MenuManager Menus => MenuManager.Instance;

    protected override void OnStart()
    {
        var earned = Homecoming.PayForLastWin();
        StopCounters? counters = null;
        if (!BusStop.IsFirstVisit)
        {
            Menus.AddBars(MenuManager.Bar.RankBar | MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar);
            counters = StopCounters.Add(Menus, itemsInTheAir: earned.ItemsList.Count());
        }
        this.RunRoutineOnSceneObject(CoArrive(earned, counters?.StarIcon));
    }

    IEnumerator<float> CoArrive(QuestReward earned, Image? starIcon)
    {
        bool hasGifts = Homecoming.IsGiftDue(flyingMiles: earned.XP);
        if (!hasGifts)
            Settled();
        yield return Timing.WaitForSeconds(SecondsUntilFlight);
        var start = new FlyingMoney.AnimPosition(new Vector3(Vector2.Transform(door, Object.World), 0));
        Menus.FlyingMoney.AnimateStars(StarsManager.Instance.StashedStars, start, starIcon == null ? null : new(starIcon));
        Fly(earned, start);
        if (!hasGifts)
            yield break;
        do
        {
            while (!Menus.FlyingMoney.IsIdle || !Menus.AllMenusAreClosedAndNotBusy)
                yield return Timing.WaitForFrame;
            if (Homecoming.FindGift() is { } gift)
                yield return Timing.WaitFor(CoHandOver(gift));
        }
        while (Homecoming.IsGiftDue());
        Settled();
    }

    static IEnumerator<float> CoHandOver(Homecoming.Gift gift) =>
        Menus.CoPresentMenuAndWaitUntilFinished<GiftMenu>(menu => menu.Init(gift, from => Fly(gift.Take(), from)));

    static void Fly(QuestReward reward, FlyingMoney.AnimPosition start) =>
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = start);
}
