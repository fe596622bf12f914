namespace Skelmoor.Tests;

public sealed class LoadScreenTests : ClockTest
{
    readonly LoadScreen screen;
    readonly LoadScreenPresenter presenter;
    string? configFault;
    int completions;

    public LoadScreenTests()
    {
        Assets.Load();
        FontsController.Create();
        LocalizationManager.Instance.Init();
        screen = new SceneObject("load screen").Add<LoadScreen>();

        var loader = new ConfigAndDateLoader(
            applyConfig: callback => callback(configFault == null, configFault), loadUserData: () => true);
        presenter = new LoadScreenPresenter(screen, loader);
    }

    void Begin() => presenter.BeginLoading(() => completions++);

    GreenButton? Retry => screen.Object.GetInChildren<GreenButton>().SingleOrDefault();

    bool ShowsExplanation =>
        screen.Object.GetInChildren<TextV2>().Exists(it => it.Text == LocalizationManager.Instance.Get("network.explanation"));

    [Fact]
    public void The_load_screen_closes_once_configuration_and_date_are_loaded()
    {
        Begin();
        Frames(5);
        Assert.True(screen.IsActive);
        Server.Answer(DateTime.UtcNow);
        FramesUntil(() => completions == 1);
        Assert.False(screen.IsActive);
        Frames(60);
        Assert.False(screen.Object.Active);
    }

    [Fact]
    public void A_failed_load_is_explained_and_can_be_tried_again()
    {
        configFault = "no timetable";
        Begin();
        Server.Answer(DateTime.UtcNow);
        FramesUntil(() => Retry != null);
        Assert.Equal((0, true), (completions, ShowsExplanation));

        configFault = null;
        Retry!.Clicked!();
        Server.Answer(DateTime.UtcNow);
        FramesUntil(() => completions == 1);
        Assert.False(ShowsExplanation);
    }
}
