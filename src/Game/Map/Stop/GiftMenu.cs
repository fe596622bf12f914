/*
 * Shows a gift that Homecoming has found and lets the player take it. Build makes the lasting
 * frame once: window, title and button; Init then fills the page for one gift and keeps the
 * callback, and has to run before Show, which animates the stage that Init creates. The button
 * only closes the menu. The gift is given in Hide, where the callback from Arrival takes and saves
 * it and lets the reward fly from the picture.
 */
using Resource = Skelmoor.RewardResources.Resource;

namespace Skelmoor;

/// <summary>
/// Hands over one gift for stars or for a rank: its picture in the light, a word about it, and one button. Closing it in any way takes it.
/// </summary>
sealed class GiftMenu : WindowMenu
{
    const float Width = 420, Height = 200;

    /// <summary>The middle of the picture, and the column of words beside it, from the window's left edge.</summary>
    const float PictureX = 104, WordsX = 298, WordsWidth = 208;

    const float LightScale = 3.4f, BurstDelay = 0.25f;

    SceneObject window = null!;
    Caption title = null!;
    /// <summary>
    /// Holds what belongs to one gift; Init empties it, while the title and the button sit beside
    /// it in the window and stay.
    /// </summary>
    SceneObject page = null!;
    /// <summary>
    /// A rect without size at the picture's middle: scaling it makes light and picture grow from
    /// that point, and its position is where the reward's flight starts.
    /// </summary>
    SceneObject stage = null!;
    GreenButton collect = null!;
    /// <summary>
    /// Null before Init and again once the gift is taken.
    /// </summary>
    Action<FlyingMoney.AnimPosition>? take;

    public override MenuManager.Bar RequiredFrontBars =>
        MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar | MenuManager.Bar.RankBar | MenuManager.Bar.StarBar;

    protected override void Build(SceneObject content)
    {
        window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width, Height);
        page = window.AddStretched("page").Object;
        title = window.AddTitle("", 190);
        string claim = Localize("gui.btn.claim").ToUpperInvariant();
        // Anchored to the centre, so the column's 298 from the left edge becomes 298 - 210 = 88,
        // which puts the button under the words.
        collect = window.AddGreenButton(claim, TextAnchor.LowerCenter, WordsX - Width / 2, -16, 164, 48);
        collect.RequireGlow = true;
        collect.Clicked = () => RaiseMenuClosed(warnIfAlreadyClosed: false);
    }

    /// <param name="onTaken">told where the gift flies from</param>
    public void Init(Homecoming.Gift gift, Action<FlyingMoney.AnimPosition> onTaken)
    {
        take = onTaken;
        page.DestroyChildren();
        stage = page.AddRect("stage", TextAnchor.MiddleLeft, PictureX, 0, 0, 0).Object;
        if (gift.Rank is { } rank)
            ShowRank(rank, gift.Main);
        else
            ShowStarsGift(gift);
    }

    public override void Show()
    {
        base.Show();
        SoundManager.TryPlayOn<SoundsMap>(static it => it.GainRankOrUnit());
        // Hidden until the delay is over; the tween then overshoots full size and settles. The
        // burst goes on the page because the stage still has no size when it starts.
        stage.Scale = Vector2.Zero;
        stage.TweenScale(1, 0.45f).Eased(Ease.OutBack, 2.6f).After(BurstDelay)
            .OnStart(() => FlyingMoneyExplosion.Show(page, stage.WorldPosition));
    }

    public override void Focus() => EventSystem.Select(collect.Object);

    public override void Hide()
    {
        base.Hide();
        take?.Invoke(new FlyingMoney.AnimPosition(stage.WorldPosition));
        // Cleared so that a second Hide can't give the gift again.
        take = null;
    }

    /// <summary>
    /// Main is the whole reward here, as Homecoming creates rank gifts with an empty Extra.
    /// </summary>
    void ShowRank(int rank, QuestReward reward)
    {
        title.Text = Localize("gui.menu.gainrank.newRank").ToUpperInvariant();
        AddLight(Game.LightsStorage.Get(LightsStorage.Color.Magenta));
        stage.AddIcon("ui/badge-rank", TextAnchor.MiddleCenter, 0, 0, 3);
        stage.AddCaption($"{rank}", 42, 54, TextAnchor.MiddleCenter, 0, 1);
        AddWords(null, Localize("gui.menu.gainrank.congratulations"), string.Format(Localize("gui.menu.gainrank.desc"), rank), reward);
    }

    void ShowStarsGift(Homecoming.Gift gift)
    {
        title.Text = Localize("menu.StarsRewardMenu.Title").ToUpperInvariant();
        // Only the first entry is pictured, so Main must yield at least one.
        var look = Game.RewardResources.GetRewards(gift.Main, hideResolved: false)[0];
        AddLight(look.Light);
        AddPicture(look);
        // The main part of a gift is of one kind.
        gift.Main.Handle(QRLocalization.Instance);
        // Reads what Handle has just left in the shared instance, so the two calls belong together
        // in this order.
        var words = QRLocalization.Instance.Extract()!;
        string about = gift.IsAlternative ? Localize("menu.CompensationMenu.StarsRewardAlternativeDescription")
            : words.Description ?? Localize("gui.map.gift.thing");
        string heading = Localize(look.Unit is not { } unit ? "gui.map.gift.stars"
            : UnitsManager.IsAnyHumanPerson(unit.CreatureType) ? "gui.map.gift.passenger" : "gui.map.gift.roof");
        // These four kinds are told by picture and name, so the tray lists only the extras. For
        // other kinds the amount matters: coins with tickets as Extra show both.
        bool isCounted = look.ResourceType is not (Resource.Units or Resource.Feature or Resource.Paint or Resource.CarParts);
        AddWords(heading, words.Element ?? words.Category, about, isCounted ? gift.Main + gift.Extra : gift.Extra);
        page.AddStar(isWon: true, TextAnchor.UpperLeft, 12, -10, 1.2f).Object
            .AddCaption($"{gift.Stars}", 15, 18, TextAnchor.MiddleCenter, 0, -1);
    }

    void AddLight(Sprite? light)
    {
        var rays = stage.AddRect("light", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object.Add(new Image { CatchesPointer = false });
        rays.SetSprite(light);
        rays.Object.Scale = new Vector2(LightScale);
        // Ten degrees a second; linear easing keeps the turn even where one round passes into the
        // next.
        rays.Object.TweenAngle(-360, 36).Eased(Ease.Linear).Repeat();
    }

    /// <summary>
    /// The order of cases matters: a person with an icon would also match the plain icon case, and
    /// would lose his frame.
    /// </summary>
    void AddPicture(RewardResources.Data look)
    {
        const float largest = 124, finest = 4, personScale = 2.9f, feet = -72;
        if (look.RequirePartBG)
            stage.AddIcon("rewards/part-backdrop", TextAnchor.MiddleCenter, 0, 0, 2.5f);
        if (look is { Icon: not null, Unit: { } who } && UnitsManager.IsAnyHumanPerson(who.CreatureType))
        {
            // Who has no figure yet ends at the chest, so he needs a frame.
            var tile = stage.AddImage("ui/unit-tile-light", TextAnchor.MiddleCenter, 0, -6, 96, 104).Object;
            // Negative padding lets the view reach past the tile on three sides, so the clipping
            // cuts the person off inside the frame on the fourth only.
            var view = tile.AddStretched("view", new Padding(-16, -32, -16, 6)).Object;
            view.Add<ClipRect>();
            Portrait.AddPerson(view, who, TextAnchor.LowerCenter, 0, 4, personScale);
        }
        else if (look.Icon != null)
        {
            // Pictures blur beyond four times their size.
            float size = Math.Min(finest * Math.Max(look.Icon.Size.X, look.Icon.Size.Y), look.RequirePartBG ? 0.7f * largest : largest);
            // An icon of 20 by 28 gets a box of 4 * 28 = 112; one of 40 by 40 would get 160 and is
            // held to 124, or to 86.8 on a backdrop.
            stage.AddRect("icon", TextAnchor.MiddleCenter, 0, 0, size, size).Object
                .Add(new Image { Sprite = look.Icon, PreservesAspect = true, CatchesPointer = false });
        }
        else if (look.Unit is { } unit)
        {
            // Other units are placed higher than people, at -43.2 instead of -72.
            bool isPerson = UnitsManager.IsAnyHumanPerson(unit.CreatureType);
            AddFigure(Figures.Get(unit.CreatureType.ToString()), personScale, isPerson ? feet : feet * 0.6f);
        }
        else if (look.Animator != null)
            AddFigure(look.Animator, 4.5f, 0).Play(ClipData.Hash(look.AnimationStateName!));
    }

    Animator AddFigure(Figure figure, float scale, float y)
    {
        var body = stage.AddRect("figure", TextAnchor.MiddleCenter, 0, y, 0, 0).Object;
        body.Scale = new Vector2(scale);
        var animator = body.Add(new Animator { Figure = figure });
        body.Add<FigureRenderer>();
        return animator;
    }

    /// <param name="amounts">may be empty</param>
    void AddWords(string? heading, string name, string about, QuestReward amounts)
    {
        // Starts 16 higher when there are amounts, to make room for the tray, which then ends 32 +
        // 88 + 34 = 154 below the top of the 200 high window.
        var column = page.AddRect("words", TextAnchor.UpperCenter, WordsX - Width / 2, amounts.IsEmpty ? -48 : -32, WordsWidth, 0).Object;
        if (heading != null)
            column.AddCaption(heading, 12, WordsWidth, TextAnchor.UpperCenter, 0, -6, TextColorPalette.Note);
        column.AddCaption(name, 24, WordsWidth, TextAnchor.UpperCenter, 0, -29, TextColorPalette.Title);
        column.AddSentence(about, TextAnchor.UpperCenter, 0, -49, width: WordsWidth);
        if (amounts.IsEmpty)
            return;
        var tray = column.AddSunkenPanel(TextAnchor.UpperCenter, 0, -88, WordsWidth, 34);
        RewardPanel.Template.Make(tray).Get<RewardPanel>()!.Set(amounts, showPlusSign: true);
    }
}
