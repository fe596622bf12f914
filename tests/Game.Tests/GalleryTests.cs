using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>
/// Opens all pages of the gallery, which show every screen, widget and figure, so that missing pictures or texts are reported.
/// </summary>
public sealed class GalleryTests : EngineTest
{
    /// <summary>The longest time that a page is shown. The few that take longer only wait for the end of a battle.</summary>
    const double MostSeconds = 22;
    const int StepsPerFrame = 3;

    readonly List<string> complaints = [];

    public GalleryTests()
    {
        FreshStart.LoadContent();
        LocalizationManager.Instance.Init();
        new SceneObject(nameof(Game)).Add<Game>();
        RivalServices.Init();
        BattleEffects.IsShown = true;
        Log.Received += Note;
    }

    public override void Dispose()
    {
        Log.Received -= Note;
        base.Dispose();
    }

    public static TheoryData<string> Pages()
    {
        Assets.Load();
        return [.. Gallery.PageNames.Where(static it => !Gallery.IsFigurePage(it))];
    }

    [Theory]
    [MemberData(nameof(Pages))]
    public void A_page_plays_without_an_error_or_a_warning(string page)
    {
        var gallery = Gallery.Start(page);
        double seconds = Math.Min(gallery.Page.ScreenshotDelaySeconds, MostSeconds);
        Frames(1 + (int)(seconds / Clock.StepLength / StepsPerFrame), StepsPerFrame);
        LookForPricesWithoutBar();
        AssertNoComplaints();
    }

    /// <summary>Reports a screen that shows a price but not the player's amount of that currency.</summary>
    void LookForPricesWithoutBar()
    {
        if (MenuManager.Instance is not { PremBar: not null, CurrentMenu: { } screen } menus)
            return;
        foreach (var currency in screen.Object.GetInChildren<CostNameplate>()
            .Select(static it => it.Currency).Distinct().Except([InGameCurrencies.None]))
        {
            if (!menus.IsBarInFront(MenuManager.CurrencyToBarType(currency)))
                complaints.Add($"{screen.MenuName} sells for {currency}, whose bar isn't seen");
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
        AssertNoComplaints();
    }

    void Note(LogType type, string text, Exception? error)
    {
        if (type != LogType.Log)
            complaints.Add(error?.ToString() ?? text);
    }

    void AssertNoComplaints() => Assert.True(complaints.Count == 0, string.Join('\n', complaints.Distinct()));
}
