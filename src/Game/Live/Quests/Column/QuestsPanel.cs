using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The quest column at the map's left edge, with an entry for each offer. Changes are animated one at a time. Entries that don't fit go
/// into a second column.
/// </summary>
public sealed class QuestsPanel : Component, IFrameHandler
{
    const float Left = 7, Top = 54, BottomMargin = 70, Spacing = QuestButton.Size + 4;

    /// <summary>How far the balloon that leads to the second set reaches up into the column.</summary>
    const float NewSetBalloonHeight = 36;

    /// <summary>Speed at which entries move to make room, in units per second.</summary>
    const float Speed = Spacing / 0.2f;

    readonly IReadOnlyList<QuestOffer> offers = QuestOffer.All;

    /// <summary>The entries from top to bottom, including those that still have to slide in.</summary>
    readonly List<QuestButton> buttons = [];

    RoutineHandle? followRoutine;

    public IReadOnlyList<QuestButton> VisibleButtons => buttons.FindAll(it => !it.IsWaiting);

    public static QuestsPanel Add(SceneObject hud) =>
        hud.AddStretched(nameof(QuestsPanel), new Padding(Left, Top, 0, BottomMargin)).Object.Add<QuestsPanel>();

    protected override void OnCreate()
    {
        var top = Object.AddIcon("icons/menu_quests", TextAnchor.UpperLeft, QuestButton.Size / 2, -QuestButton.Size / 2);
        // Invisible: it only marks where icons fly to.
        top.Color = Color.Clear;
        MenuManager.Instance.FlyingMoney.SetGoal(FlyingMoney.Goal.Quests, top);
    }

    /// <summary>Adds an entry for each offer. New ones slide in later, one at a time, but have their places from the start.</summary>
    public void Init()
    {
        DailyQuestManager.Instance.RenewIfExpired(ConfigAndDateLoader.BestKnownDate);
        foreach (var offer in offers.Where(it => it.IsOffered()))
        {
            if (offer.HasToAppear)
                AddWaitingButton(offer);
            else
                AddButton(offer, buttons.Count);
        }

        // each new entry has moved the others down
        for (int i = 0; i < buttons.Count; i++)
            buttons[i].Object.Rect.AnchoredPosition = GetPosition(i);
    }

    /// <summary>Starts adding, announcing and removing entries as the offers change.</summary>
    public void AnimateCompletedAndNewQuests() => followRoutine ??= this.RunRoutineOnSceneObject(CoFollowOffers());

    QuestButton AddButton(QuestOffer offer, int index)
    {
        var button = QuestButton.Add(Object, offer);
        buttons.Insert(index, button);
        button.Object.Rect.AnchoredPosition = GetPosition(index);
        return button;
    }

    void AddWaitingButton(QuestOffer offer) => AddButton(offer, index: 0).IsWaiting = true;

    Vector2 GetPosition(int index)
    {
        float balloonHeight = SetManager.Instance.IsTutorialActive() ? NewSetBalloonHeight : 0;
        int rowCount = Math.Max(1, (int)((Object.Rect.Size.Y - balloonHeight) / Spacing));
        var (column, row) = Math.DivRem(index, rowCount);
        return new Vector2(column, -row) * Spacing;
    }

    public void OnFrame()
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            buttons[i].Refresh();

            var rect = buttons[i].Object.Rect;
            var offset = GetPosition(i) - rect.AnchoredPosition;
            if (offset == Vector2.Zero)
                continue;

            float distance = offset.Length();
            // Faster over a long distance, so that moving to the other column doesn't take longer.
            float speed = Math.Max(Speed, 12 * distance);
            rect.AnchoredPosition += offset * Math.Min(1, speed * Clock.DeltaTime / distance);
            buttons[i].MovementGuard.OnMoved();
        }
    }

    IEnumerator<float> CoFollowOffers()
    {
        while (true)
        {
            // Behind another screen the player wouldn't see the change.
            bool isMapVisible = MenuManager.Instance.AllMenusAreClosedAndNotBusy;
            var change = isMapVisible ? BeginNextChange() : null;
            if (change == null)
            {
                yield return Timing.WaitForSeconds(0.1f);
                continue;
            }

            bool isOver = false;
            FpsManager.Instance.PushHighFps(nameof(QuestsPanel));

            change.OnKill(() =>
            {
                isOver = true;
                FpsManager.Instance.PopFps(nameof(QuestsPanel));
            });

            while (!isOver)
                yield return Timing.WaitForFrame;
        }
    }

    /// <returns>null if nothing has to change</returns>
    Sequence? BeginNextChange()
    {
        if (buttons.Find(it => !it.Offer.IsOffered()) is { } expiredButton)
        {
            buttons.Remove(expiredButton);
            return expiredButton.Disappear().OnComplete(expiredButton.Object.Destroy);
        }

        foreach (var offer in offers.Where(offer => offer.IsOffered() && !HasButton(offer)))
            AddWaitingButton(offer);

        if (buttons.Find(it => !it.IsWaiting && it.NeedAnimateAsCompleted) is { } completed)
            return completed.AnimateAsCompleted();
        if (buttons.FindLast(it => it.IsWaiting) is not { } newButton)
            return null;

        newButton.Offer.Quest()?.SetAppearedOnQuestsPanel();
        SoundManager.TryPlayOn<SoundsMap>(it => it.NewQuest());
        return newButton.Appear();
    }

    bool HasButton(QuestOffer offer) => buttons.Exists(it => it.Offer.Type == offer.Type);
}
