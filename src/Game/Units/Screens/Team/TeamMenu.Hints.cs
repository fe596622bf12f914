using static Skelmoor.UnitUpgradeBalloonController;

namespace Skelmoor;

/// <summary>
/// The balloons that teach hiring and levelling. Tiles are so close together that only one gets a balloon. While a unit waits for a place
/// in the deck there is none, because it would seem to suggest a place.
/// </summary>
public sealed partial class TeamMenu
{
    BalloonMessage? synergyBalloon;

    void CheckUnitBalloons()
    {
        UnitButton[] buttons = [.. defenders.Buttons, .. collection.Buttons];
        UnitButton? starsButton = null, buyButton = null, upgradeButton = null;
        if (!IsInUseMode)
            starsButton = Array.Find(buttons, it => NeedGetForStarsUnitBalloon(it.UnitId));

        if (!IsInUseMode && starsButton == null)
        {
            buyButton = Array.Find(buttons, it => NeedBuyBalloonForHumanPerson(it.UnitId));
            upgradeButton = Array.Find(buttons, it => NeedUpgradeBalloonForHumanPerson(it.UnitId));
        }

        foreach (var button in buttons)
        {
            button.CheckTutorialGetForStarsBalloon(button == starsButton);
            button.CheckTutorialBuyBalloon(button == buyButton);
            button.CheckTutorialUpgradeBalloon(button == upgradeButton);
        }

        bool hasUnitBalloon = starsButton != null || buyButton != null || upgradeButton != null;
        CheckSynergyBalloon(isDue: !IsInUseMode && !hasUnitBalloon);
    }

    void CheckSynergyBalloon(bool isDue)
    {
        bool isPassed = TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialSynergiesInfo);
        BalloonMessageManager.CheckBalloon(isDue && !isPassed, ref synergyBalloon, ShowSynergyTutorialBalloon);
    }

    BalloonMessage ShowSynergyTutorialBalloon() => BalloonMessageManager.SpawnBalloon(
        Texts.Get("gui.balloon.tutorialSynergiesInfo.teamMenuInfo"), SynergyInfoButton.Object,
        CanvasGroup.Object, Corners.CornerType.Top, closeOnClick: true, overlap: 3, closeOnScroll: false);

    void ShowSynergies()
    {
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialSynergiesInfo, 1);
        CheckSynergyBalloon(isDue: false);
        MenuManager.Instance.Present<SynergyInfoMenu>(menu => menu.Init(SynergyInfoButton.Object.Rect, Deck));
    }
}
