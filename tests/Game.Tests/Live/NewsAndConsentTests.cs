using System.Text;
using Skelmoor.Debugging;
using Skelmoor.Services;
using static Skelmoor.PrivacyAcceptMenu;

namespace Skelmoor.Tests;

/// <summary>News, links, push gifts and consent, in the whole game on its map.</summary>
public sealed class NewsAndConsentTests : DataFolderTest
{
    const string Link = "qlvnkorv://deeplinks?";

    static MapController Map => MapController.Instance;
    static MenuManager Menus => Map.MenuManager;
    static bool IsBadgeLit => NewIndicatorsManager.Instance.Get(NewIndicatorsManager.KeyNews)!.IsActive;

    public NewsAndConsentTests()
    {
        WholeGame.Start();
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        LoadMap();
    }

    static void LoadMap()
    {
        var before = Map;
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WholeGame.RunUntil(() => Map != before && WholeGame.IsMapIdle);
    }

    static NewsEntry[] OpenNews()
    {
        var menu = Menus.CurrentMenu as NewsMenu ?? Menus.Present<NewsMenu>()!;
        Frames(30);
        return [.. menu.Object.GetInChildren<NewsEntry>()];
    }

    static void Click(Component within, string caption) =>
        within.Object.GetInChildren<GreenButton>().Single(it => it.IsActiveInScene && it.TextOrNull?.Text == caption).Clicked!();

    [Fact]
    public void A_link_opens_the_four_news_with_their_pictures_and_the_badge_is_lit_once_in_a_version()
    {
        Assert.True(IsBadgeLit);
        DeeplinkManager.Instance.OnLinkReceived(Link + "id=menu_news");
        Assert.IsType<NewsMenu>(Menus.CurrentMenu);

        Assert.Equal(4, OpenNews().Count(it => it.NewsImage != null));

        Menus.CurrentMenu.OnBackKeyPressed();
        Frames(60);

        // the map opens one link at once; a second waits until the player returns to the game
        DeeplinkManager.Instance.OnLinkReceived(Link + "id=menu_news");
        Assert.Null(Menus.CurrentMenu);
        Game.Instance.SetPaused(true);
        Game.Instance.SetPaused(false);
        Assert.IsType<NewsMenu>(Menus.CurrentMenu);

        SaveGame.SaveGameService.Instance.SaveUserData("test");
        WholeGame.Start();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        Assert.False(IsBadgeLit);
        Assert.True(new ImagesCache().IsCached("https://news/news/dam.png"));
    }

    [Fact]
    public void A_news_feed_cannot_open_local_files_and_bad_pictures_leave_its_entries_readable()
    {
        const string feed = """
            [ null,
              { "title": "a", "imageUrl": "file:///etc/passwd", "buttons": [ { "url": "file:///bin/sh", "caption": "RUN" } ] },
              { "title": "b", "imageUrl": "https://news/garbage.png" },
              { } ]
            """;

        byte[] brokenPicture = [0x89, (byte)'P', 1, 2];
        ServiceHosts.Register(NewsService.Host, request =>
            new(200, request.Address.Segments[^1] == "news.json" ? Encoding.UTF8.GetBytes(feed) : brokenPicture));

        var entries = OpenNews();
        Click(entries[0], "RUN");

        Assert.Equal([null, null, null], entries.Select(it => it.NewsImage));
        Assert.Contains("Not a web address: file:///bin/sh", Lines);
    }

    [Fact]
    public void News_that_could_not_be_loaded_are_requested_again_when_the_screen_opens()
    {
        int code = 500;
        ServiceHosts.Register(NewsService.Host, _ => new(code, [.. "[ { } ]"u8]));
        Assert.Empty(OpenNews());
        Menus.CurrentMenu!.OnBackKeyPressed();
        Frames(60);

        code = 200;
        Assert.Single(OpenNews());
    }

    [Theory]
    [InlineData("garbage \0 ://", "urlPrefix")]
    [InlineData(Link + "x=1", "argsPrefix")]
    [InlineData(Link + "id=menu_news&src=mail", "ID:menu_news&src=mail")]
    public void A_bad_link_opens_nothing_and_is_used_up(string link, string reason)
    {
        DeeplinkManager.Instance.OnLinkReceived(link);

        Assert.Null(Menus.CurrentMenu);
        Assert.Contains(Lines, line => line.Contains("Unsupported " + reason));
        Assert.False(DeeplinkManager.Instance.HandleLink());
    }

    [Theory]
    [InlineData("https://short/abc?t=5", "abc")]
    [InlineData("https://videos/watch?v=abc&list=x", "abc")]
    [InlineData("https://news/news/dam.png", null)]
    [InlineData(null, null)]
    public void The_ids_of_videos_are_extracted_from_their_addresses(string? address, string? id)
    {
        SettingsFile.Set("addresses.VideoShortLinkHost", "short");

        Assert.Equal((id != null, id), (NewsManager.TryGetVideoId(address, out string? foundId), foundId));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(31, false, false)]
    [InlineData(0, true, false)]
    public void A_cached_picture_lasts_a_month_or_until_its_registry_is_damaged(int days, bool isDamaged, bool isKept)
    {
        new ImagesCache().SaveToCache([1, 2], "https://news/a");
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(days));

        string folder = Path.Combine(DataFolder.Path, "imagecache");
        if (isDamaged)
            File.WriteAllText(Path.Combine(folder, "cache.json"), "{ 1");

        Assert.Equal(isKept ? [1, 2] : null, new ImagesCache().LoadFromCache("https://news/a"));
        Assert.Equal(isKept, Directory.GetFiles(folder).Any(it => !it.EndsWith(".json", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_coin_push_pays_its_large_gift_once_and_comes_once_in_a_run()
    {
        var wallet = MoneyManager.Instance;
        int prem = wallet.Prem;
        int coins = wallet.Coins;
        for (int push = 0; push < 2; push++)
        {
            // as if the player had just started the game through the coin push, and not collected its gift yet
            TessikAnalyticsManager.Push2 = true;
            TessikAnalyticsManager.PushRewardEnd = false;
            LoadMap();
            Click(Map.Hud.GetInChildren<MapPushNotice>().Single(), "COLLECT");
        }

        // in the same run, so there is no third gift
        LoadMap();

        Assert.Empty(Map.Hud.GetInChildren<MapPushNotice>());

        // the first gift is 50 premium currency, each later one some coins
        Assert.Equal(prem + 50, wallet.Prem);
        Assert.InRange(wallet.Coins - coins, 100, 499);
    }

    [Fact]
    public void Consent_needs_a_ticked_box_and_is_asked_for_again_after_a_withdrawal()
    {
        var privacy = PrivacyManager.Instance;
        int acceptedCount = 0;
        InitConditionsManager.Instance.RegisterCallback(() => acceptedCount++, InitConditionsManager.Condition.PrivacyAccepted);

        var menu = Menus.Present<PrivacyAcceptMenu>(it => it.Init(Mode.CloseMenuOnAccept))!;
        var ok = menu.Object.GetInChildren<GreenButton>().Single(it => it.TextOrNull?.Text == "OK");
        Assert.False(ok.Interactable);
        menu.Toggle.IsOn = true;
        Assert.True(ok.Interactable);
        ok.Clicked!();
        Frames(60);
        Assert.Equal((1, PrivacyManager.State.AcceptedByUser), (acceptedCount, privacy.PrivacyState));

        Click(Menus.Present<PrivacyAcceptMenu>(it => it.Init(Mode.AlreadyAccepted))!, "WITHDRAW");
        Frames(60);
        Click(Menus.CurrentMenu!, "YES");
        Frames(60);

        // the screen can't be left without consent
        menu.OnBackKeyPressed();

        Assert.Equal((PrivacyManager.State.NeedAccept, false), (privacy.PrivacyState, menu.Toggle.IsOn));
        Assert.Same(menu, Menus.CurrentMenu);
    }

    [Fact]
    public void The_fuel_reminder_comes_when_the_tank_is_full_again_and_never_while_it_is_full()
    {
        var reminder = new NotificationStaminaFull();
        reminder.Setup();
        Assert.False(reminder.WillSchedule);

        StaminaManager.Instance.Remove(2);
        reminder.Setup();

        Assert.True(reminder.WillSchedule);
        Assert.Equal(StaminaManager.Instance.GetTimeUntilStaminaFill().TotalSeconds, reminder.FireAfter.TotalSeconds, 1.0);
    }
}
