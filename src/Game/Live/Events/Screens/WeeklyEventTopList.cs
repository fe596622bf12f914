using Skelmoor.Skedra;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>
/// The best drivers of an event, with the prizes between them. A line is put together when it first comes into view. While the
/// player's own is further down, a copy of it sticks to the lower edge.
/// </summary>
public sealed class WeeklyEventTopList : Component
{
    const float Pitch = PlaceRow.Height + 1, GapOverOwn = 7;

    /// <summary>For each line, what builds it at a height; none once it stands.</summary>
    readonly List<Action<float>?> lines = [];

    ScrollRect scroll = null!;
    SceneObject pinned = null!;
    float rowWidth, viewHeight;
    int ownLine;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    float Scrolled => scroll.Content!.AnchoredPosition.Y;

    /// <summary>Fills a tray of that size.</summary>
    public static WeeklyEventTopList Add(SceneObject tray, Vector2 size)
    {
        var place = tray.AddStretched("top list").Object;
        var list = new WeeklyEventTopList { scroll = place.AddColumnView(new Padding(2, 2, 2, 2)), rowWidth = size.X - 22, viewHeight = size.Y - 4 };
        list.scroll.AddScrollbar();
        list.pinned = place.AddRect("own place", TextAnchor.LowerCenter, 0, 2, list.rowWidth, PlaceRow.Height).Object;
        list.pinned.Add(new Button { Clicked = list.ScrollToOwn });
        return place.Add(list);
    }

    protected override void OnEnable() => this.RunRoutineOnSceneObject(CoFollowScrolling());

    /// <param name="ownPlace">from 1; 0 if the player isn't among them</param>
    /// <param name="outsider">the player's line in that case, if there is a score</param>
    public void Show(IReadOnlyList<TopListPlayer> top, EventTypes type, int ownPlace, PlaceRow.Entry? outsider)
    {
        var rows = scroll.Content!.Object;
        rows.DestroyChildren();
        pinned.DestroyChildren();
        lines.Clear();
        ownLine = -1;
        foreach (var (i, player) in top.Take(WeeklyEventManager.TopListPositionsAmount).Index())
        {
            if (Events.EventRewardsByTop.Rewards.FirstOrDefault(it => it.PositionsForReward.MinValue == i + 1) is { } tier)
            {
                var places = tier.PositionsForReward;
                string heading = Texts.Fill(
                    places.MinValue == places.MaxValue ? "weeklyevent.menu.rewardPlace" : "weeklyevent.menu.rewardPanel", places.MaxValue);
                lines.Add(y => PlaceRow.AddPrize(rows, heading, tier.GetRewardClone(type), y, rowWidth));
            }
            string nick = string.IsNullOrEmpty(player.Nick) ? "???" : player.Nick;
            AddLine(new PlaceRow.Entry(i + 1, nick, player.Score, player.PVPRank, i + 1 == ownPlace), player);
        }
        if (ownLine < 0 && outsider != null)
            AddLine(outsider, null);
        scroll.Content.SizeDelta = new Vector2(0, lines.Count * Pitch);
        scroll.Content.AnchoredPosition = Vector2.Zero;
        CreateVisibleRows();

        void AddLine(PlaceRow.Entry entry, TopListPlayer? player)
        {
            string sign = WeeklyEventHead.SignOf(type);
            if (entry.IsMe)
            {
                ownLine = lines.Count;
                // or it would seem to belong to the places and the prize above it
                pinned.AddRect("gap", TextAnchor.UpperCenter, 0, GapOverOwn, rowWidth, GapOverOwn).Object
                    .Add(new ImageWithoutTexture { Color = Color.FromHex("0d3c5a"), CatchesPointer = false });
                PlaceRow.Add(pinned, entry, sign, 0, rowWidth);
            }
            lines.Add(y =>
            {
                var row = PlaceRow.Add(rows, entry, sign, y, rowWidth).Object;
                if (!entry.IsMe && WeeklyEventManager.IsEventUseUnitsDeckInMenu(type) && player is { Deck.Length: >= 3 })
                    row.Add(new Button { Clicked = () => MenuManager.Instance.Present<BattleDeckMenu>(menu => menu.Init(player)) });
            });
        }
    }

    void ScrollToOwn() => scroll.Content!.TweenAnchoredY(
        Math.Clamp(ownLine * Pitch - viewHeight / 2, 0, Math.Max(0, lines.Count * Pitch - viewHeight)), 0.4f);

    IEnumerator<float> CoFollowScrolling()
    {
        while (true)
        {
            CreateVisibleRows();
            yield return Timing.WaitForFrame;
        }
    }

    void CreateVisibleRows()
    {
        int end = Math.Min(lines.Count, (int)((Scrolled + viewHeight) / Pitch) + 6);
        for (int i = Math.Max(0, (int)(Scrolled / Pitch) - 5); i < end; i++)
        {
            lines[i]?.Invoke(i * Pitch);
            lines[i] = null;
        }
        pinned.Active = ownLine * Pitch + PlaceRow.Height > Scrolled + viewHeight;
    }
}
