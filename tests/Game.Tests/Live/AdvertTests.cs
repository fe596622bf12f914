using static Skelmoor.TessikVideoStatus;

namespace Skelmoor.Tests;

public sealed class AdvertTests : EngineTest
{
    static readonly TessikVideoPlace place = new("test");

    readonly List<TessikVideoStatus> statuses = [];
    readonly SoundManager sounds;

    public AdvertTests()
    {
        Assets.Load();
        FontsController.Create();
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        sounds = new SceneObject("sounds").Add<SoundManager>();
    }

    /// <summary>A network that answers each request with all of these statuses, even if they make no sense.</summary>
    sealed class FaultyNetwork(params TessikVideoStatus[] answers) : ITessikAdInterface
    {
        public bool IsReadyVideo() => true;

        public void ShowVideo(string eventPosition, Action<TessikVideoStatus> callback) => Array.ForEach(answers, callback);

        public void ShowIntersitial(Action<TessikIntersitialStatus> callback, string interId) => throw new NotSupportedException();
    }

    [Fact]
    public void An_advert_stays_until_it_can_be_read_even_in_a_pause_and_mutes_the_game_until_then()
    {
        Clock.Scale = 0;
        TessikAdManager.Instance.ShowVideo(statuses.Add, place);

        // no other advert can begin meanwhile
        Frames(150);
        TessikAdManager.Instance.ShowVideo(statuses.Add, place);
        Assert.Equal([SHOW, NOREADY], statuses);
        Assert.True(!sounds.CanPlaySound() && SoundManager.BattleSoundGroup.Paused);
        Frames(120);
        Assert.Equal([SHOW, NOREADY, CLOSE, SUCCESS], statuses);
        Assert.True(sounds.CanPlaySound() && !SoundManager.BattleSoundGroup.Paused);
    }

    [Theory]
    [InlineData(115, new[] { SHOW })]
    [InlineData(125, new[] { SHOW, CLOSE, SUCCESS })]
    public void After_two_seconds_a_click_anywhere_closes_an_advert_which_still_pays(int frames, TessikVideoStatus[] expectedStatuses)
    {
        TessikAdManager.Instance.ShowVideo(statuses.Add, place);
        Frames(frames);
        new Hand().Tap(5, 5);
        Assert.Equal(expectedStatuses, statuses);
    }

    [Fact]
    public void An_advert_ends_once_even_if_the_network_reports_more_results()
    {
        new TessikAdManager(new FaultyNetwork(SHOW, SHOW, CLOSE, CANCEL, CLOSE, SUCCESS)).ShowVideo(statuses.Add, place);
        Assert.Equal([SHOW, CLOSE, CANCEL], statuses);
        Assert.True(sounds.CanPlaySound());
    }

    [Fact]
    public void An_interstitial_fails_at_once()
    {
        TessikIntersitialStatus? answer = null;
        TessikAdManager.Instance.ShowInterstitial(status => answer = status, ConstStringKey.InterstitialId, "test");
        Assert.Equal(TessikIntersitialStatus.FAIL, answer);
    }

    [Fact]
    public void The_placeholder_network_ignores_one_request_pays_nothing_for_the_next_and_then_pays()
    {
        const AdManager.Zone zone = AdManager.Zone.Victory;
        // enough to load an advert, or to show one and load the next
        const int framesPerAdvert = 11 * 60;
        var adverts = new AdManager();
        List<string> events = [];
        adverts.AdStarted += _ => events.Add("start");
        adverts.AdFinished += _ => events.Add("end");
        adverts.RewardEarned += _ => events.Add("reward");
        adverts.SetUp(new FakeAdsManager());
        Assert.False(adverts.ShowAd(zone));

        for (int request = 0; request < 3; request++)
        {
            Frames(framesPerAdvert);
            Assert.True(adverts.ShowAd(zone));
        }

        Frames(framesPerAdvert);
        Assert.Equal(["start", "end", "start", "end", "reward"], events);
        Assert.True(sounds.CanPlaySound());
    }
}
