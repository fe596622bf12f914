using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using Content = Skelmoor.ZombiepediaInitInfo.Content;

namespace Skelmoor.Tests;

public sealed class BookTests : HudTest
{
    static ZombiepediaManager Book => ZombiepediaManager.Instance;

    public BookTests() => FreshStart.LoadPlayer();

    static void Meet(params int[] pageNumbers)
    {
        foreach (var page in Book.GetAllPages().Where(page => pageNumbers.Contains(page.PageNumber)))
            Book.TryRegisterUnit(page.UnitType);
    }

    [Fact]
    public void The_book_ends_after_the_last_enemy_that_was_met()
    {
        Assert.True(Book.LastPageReached());
        Meet(1, 2, 5);

        Assert.Equal(
            [Content.FirstPage, Content.Unit, Content.Unit, Content.Unknown,
                Content.Unknown, Content.Unit, Content.LastPage, Content.Common],
            Book.GetAllPages().Take(8).Select(it => it.ContentType));

        // there is no page 40, so the last spread opens; LastPage is its left page
        Book.NavigateToPage(40);
        Assert.Equal(6, Book.LastPage);
    }

    [Fact]
    public void Met_enemies_and_kills_are_saved()
    {
        CreatureType[] units = [z_dog, z_dog, z_base, h_cop, z_boss];
        Array.ForEach(units, Book.TryRegisterUnit);
        Array.ForEach(units, Book.AddKill);
        Book.MarkUnitAsVisited(z_boss);

        var saver = new SaveGameJsonSaver();
        Book.OnSave(SaveGameSavers.Default, saver);
        FreshStart.LoadPlayer(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));

        // people and barricades aren't in the book
        Assert.Equal((2, 3, 2, -1), (Book.UnitsUnlockedCount, Book.UnitsKilled, Book.GetKills(z_dog), Book.GetKills(h_cop)));
        Assert.Equal([z_dog], Book.NotVisitedUnits);
    }

    /// <summary>On Windows, the first frame after a night of sleep takes the whole night.</summary>
    [Fact]
    public void Only_the_time_that_the_player_is_awake_counts_as_survived()
    {
        Frames(120);
        Frame.Run(8 * 3600);
        Assert.InRange(Book.TimeSurvived.TotalSeconds, 1.9, 2.1);
    }

    [Fact]
    public void Saves_from_before_the_book_count_the_waves_of_tried_missions_as_met()
    {
        // this mission has z_dog, but no z_boomer
        MissionsStorage.Instance[111].AddWin(1);
        StarsManager.Instance.FlushVisualStars();
        Book.CheckForPlayingBeforeZombiepediaFeatureAdded();
        Assert.Contains(z_dog, Book.NotVisitedUnits);
        Assert.DoesNotContain(z_boomer, Book.NotVisitedUnits);
    }

    /// <summary>Opens the book, which has two new enemies, at the page of the first one.</summary>
    ZombiepediaMenu OpenBook()
    {
        Meet(5, 9);
        var book = Menus.Present<ZombiepediaMenu>()!;
        Seconds(1);
        Assert.Single(Book.NotVisitedUnits);
        return book;
    }

    /// <summary>Drags a page without releasing it. Distances are in units of the book, which is scaled to the screen.</summary>
    /// <param name="from">where the drag begins, to the right of the middle</param>
    /// <param name="back">how far the pointer returns after a second</param>
    void Drag(ZombiepediaMenu book, float from, float by, int frames, float back = 0)
    {
        float scale = book.Object.GetInChildren<Sheet>().Single().Object.Scale.X;
        var center = GetCenter(book);
        Hand.Press(center.X + from * scale, center.Y).MoveBy(by * scale, 0, frames);

        if (back != 0)
            Hand.Wait(60).MoveBy(back * scale, 0);
    }

    /// <param name="page">the left page that is open after the drag; it was 4 before</param>
    [Theory]
    // too short
    [InlineData(60, -40, 0, 4)]
    [InlineData(60, -90, 0, 6)]
    [InlineData(-100, 90, 0, 2)]
    // dragged back, once not far enough
    [InlineData(60, -90, 20, 6)]
    [InlineData(60, -90, 70, 4)]
    [InlineData(-100, 90, -70, 4)]
    public void The_book_opens_at_a_new_enemy_and_a_long_enough_drag_turns_one_page(float from, float by, float back, int page)
    {
        Drag(OpenBook(), from, by, frames: 2, back);
        Hand.Wait(60);
        Assert.Equal(4, Book.LastPage);

        Hand.Release();
        Seconds(1);
        Assert.Equal(page, Book.LastPage);
    }

    [Fact]
    public void The_faster_a_page_is_dragged_the_faster_it_turns()
    {
        var book = OpenBook();
        Assert.True(CountTurnFrames(dragFrames: 2) < CountTurnFrames(dragFrames: 12) / 2);

        int CountTurnFrames(int dragFrames)
        {
            int pageBefore = Book.LastPage;
            Drag(book, from: 60, by: -60, dragFrames);
            Hand.Release();

            int frames = 0;
            while (Book.LastPage == pageBefore && frames < 100)
            {
                Hand.Wait();
                frames++;
            }

            return frames;
        }
    }

    [Fact]
    public void A_held_arrow_key_turns_about_two_leaves_per_second()
    {
        // the book opens there
        Meet(40);
        Menus.Present<ZombiepediaMenu>();
        Seconds(1);
        int pageBefore = Book.LastPage;

        Input.Press(Key.Left);
        Seconds(4);
        Assert.InRange((pageBefore - Book.LastPage) / 2, 6, 9);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void A_player_who_leafs_through_the_book_turns_a_leaf_with_each_click_at_any_frame_rate(int stepsPerFrame)
    {
        // the book opens there
        Meet(40);
        Menus.Present<ZombiepediaMenu>();
        Seconds(1);
        int pageBefore = Book.LastPage;

        for (int i = 0; i < 5; i++)
        {
            Press(Key.Left);
            Frames(36 / stepsPerFrame, stepsPerFrame);
        }

        Assert.Equal(5, (pageBefore - Book.LastPage) / 2);
    }

    [Fact]
    public void Each_leaf_of_a_jump_is_heard()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        var book = OpenBook();
        book.FastFlip(6);
        Seconds(1);

        var sounds = new List<SoundClip?>();
        book.FastFlip(0);
        for (int i = 0; i < 100; i++)
        {
            Hand.Wait();
            SoundManager.TryPlayOn<SoundsCommon>(common => sounds.Add(common.SourceGuiAddit.Clip));
        }

        // the same sound is never played twice in a row
        int startedCount = sounds.Zip(sounds.Skip(1)).Count(it => it.First != it.Second);
        Assert.Equal(3, startedCount);
    }
}
