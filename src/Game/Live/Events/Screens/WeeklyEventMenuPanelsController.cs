using Skelmoor.Leaderboards;
using Skelmoor.Skedra;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>
/// The best players of an event: the first three on a podium, the others in rows, with the prizes between them. Rows are created when they
/// scroll into view. While the player's own row is further down, a copy of it is pinned to the lower edge.
/// </summary>
public sealed class WeeklyEventMenuPanelsController : Component
{
    const float LineHeight = LeaderboardRow.Height + 1, OwnRowGap = 5, PrizeFootHeight = 27;

    /// <param name="Build">creates the content; called once, with Top</param>
    sealed record Line(float Top, float Height, Action<float> Build)
    {
        public bool IsBuilt { get; set; }
    }

    readonly List<Line> lines = [];

    ScrollRect scroll = null!;
    SceneObject pinnedRow = null!;
    float rowWidth, viewHeight;

    /// <summary>The line with the player's entry; null if he has none.</summary>
    Line? ownLine;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    float ScrollOffset => scroll.Content.AnchoredPosition.Y;

    float Length => lines.Count == 0 ? 0 : lines[^1].Top + lines[^1].Height;

    public static WeeklyEventMenuPanelsController Add(SceneObject tray, Vector2 size)
    {
        var container = tray.AddStretched("top list").Object;
        var list = new WeeklyEventMenuPanelsController
        {
            scroll = container.AddVerticalList(new Padding(2, 2, 2, 2)),
            rowWidth = size.X - 22,
            viewHeight = size.Y - 4,
        };
        list.scroll.AddScrollbar();
        list.pinnedRow = container.AddRect("own place", TextAnchor.LowerCenter, 0, 2, list.rowWidth, LeaderboardRow.Height).Object;
        list.pinnedRow.Add(new Button { Clicked = list.ScrollToOwnRow });

        return container.Add(list);
    }

    protected override void OnEnable() => this.RunRoutineOnSceneObject(CoFollowScrolling());

    /// <param name="top">from the first place on; null leaves a place empty</param>
    /// <param name="ownPlace">from 1; 0 if the player isn't in the list</param>
    /// <param name="ownEntry">the player's entry if he isn't in the list; null if he has no score</param>
    public void Show(IReadOnlyList<TopListPlayer?> top, EventTypes type, int ownPlace, LeaderboardRow.Entry? ownEntry)
    {
        var rows = scroll.Content.Object;
        rows.DestroyChildren();
        pinnedRow.DestroyChildren();
        lines.Clear();
        ownLine = null;

        string icon = WeeklyEventHead.GetIconPath(type);
        List<TopListPlayer?> players = [.. top.Take(WeeklyEventManager.TopListPositionsAmount)];
        foreach (var (i, player) in players.Index())
        {
            if (player == null)
                Log.Warning($"player \"{i}\" in top is null. gcid: {LeaderboardService.Instance.PlayerId}");
        }

        if (players.Count > 0)
            AddLine(Podium.GetHeight(PrizeFootHeight), AddPodium);
        if (ownPlace is > 0 and <= Podium.PlaceCount)
            ownLine = lines[0];

        WeeklyEventReward? lastTier = null;
        for (int i = Podium.PlaceCount; i < players.Count; i++)
        {
            AddPrizeIfNew(i + 1);
            if (players[i] is { } player)
                AddPlayer(CreateEntry(i, player), player);
        }

        if (ownLine == null && ownEntry != null)
        {
            AddPrizeIfNew(players.Count + 1);
            AddPlayer(ownEntry, player: null);
        }

        scroll.Content.SizeDelta = new Vector2(0, Length);
        scroll.Content.AnchoredPosition = Vector2.Zero;
        UpdateVisibleRows();

        LeaderboardRow.Entry CreateEntry(int index, TopListPlayer player)
        {
            bool isMe = index + 1 == ownPlace;
            // The list has the name with which the player got his score.
            string? nick = isMe ? LeaderboardService.Instance.PlayerAlias : player.Nick;
            return new(index + 1, string.IsNullOrEmpty(nick) ? "???" : nick, player.Score, player.PVPRank, isMe);
        }

        // Adds the prize of this place, unless the place before it has the same.
        void AddPrizeIfNew(int place)
        {
            if (FindTier(place) is not { } tier || tier == lastTier)
                return;

            lastTier = tier;
            string heading = GetHeading(tier.PositionsForReward);
            AddLine(LeaderboardRow.PrizeHeight, y => LeaderboardRow.AddPrize(rows, heading, GetPrize(place), y, rowWidth));
        }

        QuestReward GetPrize(int place) => Events.EventRewardsByTop.GetReward(place, type)!;

        void AddPodium(float y)
        {
            var podium = rows.AddRect("podium", TextAnchor.UpperCenter, 0, -y, rowWidth, Podium.GetHeight(PrizeFootHeight)).Object;
            for (int i = 0; i < Math.Min(Podium.PlaceCount, players.Count); i++)
            {
                if (players[i] is not { } player)
                    continue;

                var entry = CreateEntry(i, player);
                var champion = Podium.GetChampion(entry.Nick, GetUnits(player));
                var (row, foot) = Podium.AddPlace(podium, entry, champion, icon, PrizeFootHeight);
                if (FindTier(i + 1) != null)
                    LeaderboardRow.AddReward(foot, GetPrize(i + 1), TextAnchor.MiddleCenter, 0, 0, foot.Rect.Size.X - 4);

                OpenDeckOnTap(row, player);
            }
        }

        void AddPlayer(LeaderboardRow.Entry entry, TopListPlayer? player)
        {
            AddLine(LineHeight, y => OpenDeckOnTap(LeaderboardRow.Add(rows, entry, icon, y, rowWidth), player));
            if (!entry.IsMe)
                return;

            ownLine = lines[^1];
            LeaderboardRow.Add(pinnedRow, entry, icon, 0, rowWidth);
        }

        void OpenDeckOnTap(LeaderboardRow row, TopListPlayer? player)
        {
            // The deck's first number is the player's rank.
            bool hasUnits = WeeklyEventManager.IsEventUseUnitsDeckInMenu(type) && player is { Deck.Length: >= 3 };
            if (hasUnits && !row.ShownEntry.IsMe)
                row.Object.Add(new Button { Clicked = () => MenuManager.Instance.Present<BattleDeckMenu>(menu => menu.Init(player!)) });
        }
    }

    static WeeklyEventReward? FindTier(int place) => Events.EventRewardsByTop.Rewards
        .FirstOrDefault(it => it.PositionsForReward.IsValueInRange(place));

    static string GetHeading(WeeklyEventReward.Range places)
    {
        // The last prize is for all remaining places.
        if (places.MaxValue > WeeklyEventManager.TopListPositionsAmount)
            return Texts.Format("weeklyevent.menu.rewardPlace", $"{places.MinValue}+");

        return places.MinValue == places.MaxValue
            ? Texts.Format("weeklyevent.menu.rewardPlace", places.MaxValue)
            : Texts.Format("weeklyevent.menu.rewardPanel", places.MaxValue);
    }

    // The deck is the player's rank, followed by a type and a level for each unit.
    static IEnumerable<SkinnedCreature> GetUnits(TopListPlayer player) => player.Deck.Skip(1).Chunk(2)
        .Select((unit, i) => new SkinnedCreature((CreatureType)unit[0], player.DeckSkins?.ElementAtOrDefault(i) ?? 0));

    void AddLine(float height, Action<float> build) => lines.Add(new Line(Length, height, build));

    void ScrollToOwnRow()
    {
        float centeredOffset = (ownLine?.Top ?? 0) - viewHeight / 2;
        float maxOffset = Math.Max(0, Length - viewHeight);
        scroll.Content.TweenAnchoredY(Math.Clamp(centeredOffset, 0, maxOffset), 0.4f);
    }

    IEnumerator<float> CoFollowScrolling()
    {
        while (true)
        {
            UpdateVisibleRows();
            yield return Timing.WaitForFrame;
        }
    }

    void UpdateVisibleRows()
    {
        const float margin = 5 * LineHeight;
        foreach (var line in lines)
        {
            bool isNearView =
                line.Top + line.Height >= ScrollOffset - margin && line.Top <= ScrollOffset + viewHeight + margin;
            if (line.IsBuilt || !isNearView)
                continue;

            line.IsBuilt = true;
            line.Build(line.Top);
        }

        pinnedRow.Active = ownLine != null && ownLine.Top + LeaderboardRow.Height > ScrollOffset + viewHeight;
        // A gap separates the pinned copy from the rows above it.
        scroll.Object.Rect.Stretch(new Padding(2, 2, 2, pinnedRow.Active ? LeaderboardRow.Height + OwnRowGap : 2));
    }
}
