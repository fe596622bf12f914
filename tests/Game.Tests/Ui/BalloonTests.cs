using static Skelmoor.Corners;

namespace Skelmoor.Tests;

public sealed class BalloonTests : TouchTest
{
    const string LongText = "As wide as a balloon may be, and so it takes more than one line.";

    public BalloonTests() : base(new TwoFingerInputModule())
    {
        Assets.Load();
        FontsController.Create();
    }

    BalloonMessage Spawn(SceneObject source, CornerType corner, float overlap = BalloonMessage.DefaultOverlap) =>
        BalloonMessageManager.SpawnBalloon(LongText, source, Canvas, corner, closeOnClick: true, overlap, closeOnScroll: false);

    /// <summary>Checks that an object's origin is at this pixel.</summary>
    static void AssertAt(float x, float y, SceneObject it) =>
        Assert.InRange(Vector2.Distance(new Vector2(x, y), it.CanvasCamera.ToScreen(it.World.Translation)), 0, 0.01f);

    /// <summary>The source is 20 wide and high, and begins at y = 300; the balloon may be 160 wide, and takes 122.</summary>
    [Theory]
    [InlineData(CornerType.Right, 600, BalloonMessage.DefaultOverlap, 603, 310)]
    [InlineData(CornerType.Left, 600, -15, 635, 310)]
    [InlineData(CornerType.Bottom, 600, BalloonMessage.DefaultOverlap, 610, 316)]
    [InlineData(CornerType.Bottom, 1250, -20, 1215, 340)]
    [InlineData(CornerType.Top, 10, BalloonMessage.DefaultOverlap, 65, 303)]
    public void A_balloon_stays_on_the_screen_while_its_arrow_points_at_its_source(
        CornerType corner, float sourceX, float overlap, float x, float y)
    {
        var source = AddPlate(sourceX, 290, 20, 20);
        var balloon = Spawn(source, corner, overlap);
        source.Rect.AnchoredPosition += new Vector2(0, 10);
        balloon.SetupPosition();
        Hand.Wait();
        AssertAt(x, y, balloon.Object);
        Assert.Same(Canvas, balloon.Object.Parent);

        if (corner is CornerType.Top or CornerType.Bottom)
            Assert.Equal(source.Rect.GetWorldCenter().X, balloon.Object.Require<Corners>().ActiveCorner.Object.World.Translation.X, 0.01f);
    }

    [Fact]
    public void An_icon_that_explains_itself_clicks_like_a_button()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        AddPlate(600, 300, 20, 20).Require<Image>().AddTooltip(() => LongText);
        Hand.Press(610, 310);
        Assert.True(SoundManager.TryGetSoundManager<SoundsCommon>()!.SourceLoot.IsPlaying);
    }

    [Fact]
    public void A_balloon_stays_inside_the_list_that_would_clip_it()
    {
        var list = AddPlate(100, 100, 300, 300);
        list.Add(new ClipRect());

        var source = AddPlate(10, 100, 20, 20, list);
        var balloon = BalloonMessageManager.SpawnBalloon(
            LongText, source, list, CornerType.Bottom, closeOnClick: false, BalloonMessage.DefaultOverlap, closeOnScroll: false);
        Hand.Wait();
        AssertAt(165, 216, balloon.Object);
    }

    [Fact]
    public void A_balloon_behind_a_screen_is_placed_as_if_the_screen_had_closed()
    {
        var source = AddPlate(600, 300, 20, 20);
        var balloon = Spawn(source, CornerType.Bottom);
        Hand.Wait();
        var preferredPosition = balloon.AnchoredPosition;

        AddPlate(500, 325, 220, 60).Add<Button>();
        balloon.SetupPosition();
        var freePosition = balloon.AnchoredPosition;
        Assert.NotEqual(preferredPosition, freePosition);

        Canvas.AddStretched("screen").Object.Add<Image>();
        balloon.SetupPosition();
        Assert.Equal(freePosition, balloon.AnchoredPosition);
    }

    [Fact]
    public void An_info_icon_that_disappears_closes_its_balloon()
    {
        var icon = AddPlate(600, 300, 20, 20).Add(new InfoToggle());
        icon.SetupRoundButton(LongText, Canvas);
        icon.IsOn = true;
        Hand.Wait();
        Assert.Single(Canvas.GetInChildren<BalloonMessage>());
        icon.Object.Destroy();
        Hand.Wait(30);
        Assert.Empty(Canvas.GetInChildren<BalloonMessage>());
    }

    [Fact]
    public void An_info_icon_closes_its_balloon_when_the_player_taps_a_word_that_explains_itself()
    {
        Canvas.AddStretched("screens").Object.Add<MenuManager>();
        var icon = AddPlate(600, 300, 20, 20).Add(new InfoToggle());
        icon.SetupRoundButton("icon", Canvas);
        AddPlate(300, 300, 20, 20).Require<Image>().AddTooltip(() => "word");
        icon.IsOn = true;
        Hand.Wait(10).Press(310, 310).Release().Wait(30);

        var balloon = Assert.Single(Canvas.GetInChildren<BalloonMessage>());
        Assert.Equal("word", balloon.Object.GetInChildren<TextV2>().Single().Text);
        Assert.False(icon.IsOn);
    }

    [Fact]
    public void A_tap_closes_a_balloon_once_and_a_hint_that_is_still_needed_opens_again()
    {
        int closeCount = 0;
        var source = AddPlate(600, 300, 20, 20);
        BalloonMessage? hint = null;

        void Check(bool isNeeded) => BalloonMessageManager.CheckBalloon(isNeeded, ref hint, () => Spawn(source, CornerType.Bottom));

        Check(true);
        var first = hint!;
        first.Closed += () => closeCount++;
        Check(true);

        // two quick taps on the balloon
        Hand.Press(610, 335).Release().Press(610, 335).Release().Wait(8);
        Assert.Equal(1, closeCount);
        Assert.True(first.Destroyed);

        Check(true);
        var second = hint!;
        Assert.False(second.Destroyed);
        Check(false);
        Hand.Wait(8);
        Assert.Null(hint);
        Assert.True(second.Destroyed);
    }

    [Fact]
    public void Scrolling_a_list_closes_its_balloon_but_a_tiny_movement_does_not()
    {
        var view = AddPlate(100, 100, 200, 200);
        var content = AddPlate(-500, 0, 1200, 200, view);
        var list = view.Add(new ScrollRect { Content = content.Rect, Vertical = false, Velocity = new Vector2(900, 0) });
        var balloon =
            BalloonMessageManager.SpawnBalloon(LongText, content, CornerType.Top, closeOnClick: false, overlap: 0, closeOnScroll: true);
        list.HorizontalNormalizedPosition += 0.009f;
        Hand.Wait(10);
        Assert.False(balloon.Destroyed);
        list.HorizontalNormalizedPosition += 0.002f;
        Hand.Wait(10);
        Assert.True(balloon.Destroyed);
    }

    [Theory]
    [InlineData(610, 335)] // on the balloon
    [InlineData(50, 50)]
    public void A_tap_anywhere_closes_a_fullscreen_balloon_at_once_even_during_a_pause(float x, float y)
    {
        Clock.Scale = 0;

        var source = AddPlate(600, 300, 20, 20);
        var stack = Canvas.AddStretched("screens").Object.Add<MenuManager>();
        var menu = stack.Present<FullscreenBalloonMenu>(it => it.Init(LongText, source, CornerType.Bottom, isIndependentUpdate: true))!;
        var balloon = menu.Object.GetInChildren<BalloonMessage>().Single();
        Hand.Wait(31).Press(x, y).Release();
        Assert.True(stack.AllMenusAreClosedAndNotBusy);
        Assert.True(balloon.IsActiveInScene);
        Hand.Wait(8);
        Assert.True(balloon.Destroyed);
    }
}
