using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Announces the Halloween event once, with a button that opens it.</summary>
[BundleMenu]
public sealed class SeasonalEventPresentationMenu : WindowMenu
{
    const EventTypes Season = EventTypes.Halloween;

    /// <summary>Unit sets that aren't poisoned in the Halloween event, unlike most others.</summary>
    public static IReadOnlyList<UnitSet> HalloweenUnitSets { get; } = [UnitSet.Patriots, UnitSet.Psychos, UnitSet.North];

    GreenButton buttonOk = null!;

    public static IEnumerator<float> CoShowIfNew()
    {
        var events = WeeklyEventManager.Instance;
        if (events.ActiveEventType != Season || events.SeasonalEventPresentationShowed)
            yield break;

        yield return Timing.WaitFor(MenuManager.Instance.CoWaitUntilIdle());
        events.SeasonalEventPresentationShowed = true;
        yield return Timing.WaitFor(MenuManager.Instance.CoPresentMenuAndWaitUntilFinished<SeasonalEventPresentationMenu>());
    }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 4, WeeklyEventHead.Width + 20, 246);
        var banner = window.AddImage(
            WeeklyEventHead.GetBannerPath(Season), TextAnchor.UpperCenter, 0, -9, WeeklyEventHead.Width, WeeklyEventHead.Height);
        string title = Texts.GetUpper("weeklyevent.menu.title." + Season);
        banner.Object.AddCaption(title, TextAnchor.MiddleCenter, 0, 0, maxWidth: 250, size: 30, TextColorPalette.Title);

        foreach (var (i, set) in HalloweenUnitSets.Index())
        {
            SynergyIcon.Add(window, TextAnchor.UpperCenter, (i - 1) * 120, -136, size: 38).TryToSetup(set, useRotatingLight: true);
            window.AddCaption(Texts.Get("unitset." + set), TextAnchor.UpperCenter, (i - 1) * 120, -166, maxWidth: 112, size: 10);
        }

        window.AddSentence(Texts.Get("gui.menu.seasonalpresentation.bottomdescr." + Season), TextAnchor.UpperCenter, 0, -182, width: 400);
        buttonOk = window.AddGreenButton(Texts.GetUpper("gui.btn.ok"), TextAnchor.LowerCenter, 0, -16, 140, 44, size: 20);
        buttonOk.Clicked = () =>
        {
            MenuManager.Instance.EnqueuePresent<WeeklyEventMenu>(menu => menu.Init());
            RaiseMenuClosed();
        };

        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public override void Focus() => EventSystem.Select(buttonOk.Object);
}
