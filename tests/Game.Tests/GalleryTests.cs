using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>
/// Opens all pages of the gallery, which show every screen, widget and figure, so that missing pictures or texts are reported.
/// </summary>
public sealed class GalleryTests : EngineTest
{
    const int StepsPerFrame = 3;

    readonly List<string> problems = [];

    public GalleryTests()
    {
        FreshStart.LoadContent();
        // like the real gallery, which opens no account
        Saveables.Register();
        LocalizationManager.Instance.Init();
        new SceneObject(nameof(Game)).Add<Game>();
        RivalServices.Init();
        BattleEffects.IsShown = true;
        Log.Received += OnLog;
    }

    public override void Dispose()
    {
        Log.Received -= OnLog;
        base.Dispose();
    }

    public static TheoryData<string> Pages()
    {
        Assets.Load();
        return [.. Gallery.PageNames.Where(it => !Gallery.IsFigurePage(it))];
    }

    [Theory]
    [MemberData(nameof(Pages))]
    public void A_page_plays_without_an_error_or_a_warning(string page)
    {
        var gallery = Gallery.Start(page);
        Frames(1 + (int)(gallery.Page.ScreenshotDelaySeconds / Clock.StepLength / StepsPerFrame), StepsPerFrame);
        ReportPricesWithoutBar();
        AssertNoProblems();
    }

    /// <summary>Reports a screen that shows a price but not the player's amount of that currency.</summary>
    void ReportPricesWithoutBar()
    {
        var menus = MenuManager.Instance;
        // A battle has no bars. The offer of rage shows the player's amount itself; another price there would leave him guessing.
        bool hasBars = menus?.PremBar != null;
        if (!hasBars || menus!.CurrentMenu is not { } screen)
            return;

        var currencies = screen.Object.GetInChildren<CostNameplate>().Select(it => it.Currency).Distinct();
        foreach (var currency in currencies.Except([InGameCurrencies.None]))
        {
            if (!menus.IsBarInFront(MenuManager.CurrencyToBarType(currency)))
                problems.Add($"{screen.MenuName} has a price in {currency}, but doesn't show that bar");
        }
    }

    [Fact]
    public void The_pages_of_every_figure_open_without_an_error_or_a_warning()
    {
        var gallery = Gallery.Start("lineup", isBarHidden: true);
        foreach (string page in Gallery.PageNames.Where(Gallery.IsFigurePage))
        {
            gallery.Open(page);
            Frames(1);
        }

        AssertNoProblems();
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        if (type != LogType.Log)
            problems.Add(error?.ToString() ?? text);
    }

    void AssertNoProblems() => Assert.True(problems.Count == 0, string.Join('\n', problems.Distinct()));
}
