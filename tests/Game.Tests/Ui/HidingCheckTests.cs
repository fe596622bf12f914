using Skelmoor.Workbench;
using static Skelmoor.Corners;

namespace Skelmoor.Tests;

/// <summary>Which hidden elements the layout check finds, and where balloons open so that they hide nothing.</summary>
public sealed class HidingCheckTests : TouchTest
{
    readonly SceneObject source;

    public HidingCheckTests() : base(new TwoFingerInputModule())
    {
        Assets.Load();
        FontsController.Create();
        source = Canvas.AddBlueButton("", TextAnchor.MiddleCenter, 0, 0, 40, 40).Object;
        source.Name = "source";
    }

    /// <summary>What the check finds after two more frames.</summary>
    string[] Problems
    {
        get
        {
            Hand.Wait(2);
            return [.. HidingCheck.Run(PageLayout.Read()).Select(it => $"{it.Text} {it.Problem}")];
        }
    }

    [Fact]
    public void The_check_reports_a_text_covered_by_a_button()
    {
        Canvas.AddSentence("Takes a driver of rank 8", TextAnchor.MiddleCenter, 0, 60);
        Assert.Empty(Problems);
        Canvas.AddBlueButton("PAY", TextAnchor.MiddleCenter, 40, 55, 60, 30).Object.Name = "price";
        Assert.Equal(["Takes a driver of rank 8 is covered by \"price\""], Problems);
    }

    /// <summary>Balloons of this kind have a fixed position, and don't look for free space.</summary>
    [Theory]
    [InlineData("text", "the text \"HEALTH\"")]
    [InlineData("button", "the button \"neighbour\"")]
    [InlineData("icon", "the icon \"neighbour\"")]
    [InlineData("face", "the face of \"neighbour\"")]
    public void The_check_names_what_a_balloon_hides(string what, string description)
    {
        source.AddBalloon("Put something in here", CornerType.Bottom);
        Assert.Empty(Problems);
        AddNeighbour(what, 0, 38);
        Assert.Equal([$"Put something in here is in a balloon that hides {description}"], Problems);
    }

    [Fact]
    public void The_check_names_a_text_under_a_balloons_arrow_and_new_balloons_avoid_that()
    {
        AddNeighbour("text", 0, 24);
        source.AddBalloon("Put something in here", CornerType.Bottom);
        Assert.Contains("HEALTH is covered by the arrow of a balloon", Problems);
        source.DestroyChildren();
        // this kind looks for a free place
        OpenBalloon();
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData("text")]
    [InlineData("button")]
    [InlineData("icon")]
    [InlineData("face")]
    public void A_balloon_takes_the_side_that_is_free(string what)
    {
        AddNeighbour(what, 0, 38);
        var balloon = OpenBalloon();
        Assert.Empty(Problems);
        Assert.False(balloon.HasNoFreePlace);
    }

    [Fact]
    public void A_balloon_does_not_hide_elements_that_have_yet_to_fade_in()
    {
        AddNeighbour("text", 0, 38);
        var window = Canvas.Add(new CanvasGroup { Opacity = 0 });
        OpenBalloon();
        Hand.Wait(2);
        window.Opacity = 1;
        Assert.Empty(Problems);
    }

    [Fact]
    public void A_balloon_may_cover_the_empty_space_around_a_person_who_can_be_tapped()
    {
        var room = Canvas.AddStretched("room").Object;
        room.Add<RaycastableGraphic>();
        room.Add<Button>();
        Portrait.AddPerson(room, new SkinnedCreature(CreatureType.h_naked, 0), TextAnchor.LowerLeft, 60, 20, scale: 1);
        room.SiblingIndex = 0;
        Assert.False(OpenBalloon().HasNoFreePlace);
    }

    BalloonMessage OpenBalloon() => BalloonMessageManager.SpawnBalloon(
        "Put something in here", source, Canvas, CornerType.Bottom, closeOnClick: true, BalloonMessage.DefaultOverlap,
        closeOnScroll: false);

    /// <summary>Adds a text, a button, an icon or a face, drawn below all other elements.</summary>
    /// <param name="y">distance above the source; a balloon above it has its arrow at 24, and its text at 38</param>
    void AddNeighbour(string what, float x, float y)
    {
        var neighbour = what switch
        {
            "text" => Canvas.AddBold("HEALTH", TextAnchor.MiddleCenter, x, y, size: 12).Object,
            "button" => Canvas.AddBlueButton("", TextAnchor.MiddleCenter, x, y, 30, 16).Object,
            "icon" => Canvas.AddIcon("icons/icon_speed", TextAnchor.MiddleCenter, x, y).Object,
            _ => Portrait.AddPerson(Canvas, new SkinnedCreature(CreatureType.h_naked, 0), TextAnchor.MiddleCenter, x, y - 16, scale: 1)
                .Object,
        };
        neighbour.Name = "neighbour";
        neighbour.SiblingIndex = 0;
    }
}
