using static Skelmoor.UnitUpgradeBalloonController;

namespace Skelmoor;

/// <summary>
/// The balloons that teach hiring and levelling. Tiles lie too close for one each, so only the first that is due gets it; none does while
/// a unit waits for a place, as it would seem to say which.
/// </summary>
public sealed partial class TeamMenu
{
    BalloonMessage? synergyBalloon;

    void CheckUnitBalloons()
    {
        UnitButton[] buttons = [.. defenders.Buttons, .. collection.Buttons], taught = IsUsing ? [] : buttons;
        var forStars = Array.Find(taught, static it => NeedGetForStarsUnitBalloon(it.UnitId));
        var toBuy = forStars != null ? null : Array.Find(taught, static it => NeedBuyBalloonForHumanPerson(it.UnitId));
        var toUpgrade = forStars != null ? null : Array.Find(
            taught, static it => !UnitsManager.IsHumanItem(it.UnitId) && NeedUpgradeBalloonForHumanPerson(it.UnitId));
        foreach (var button in buttons)
        {
            button.CheckTutorialGetForStarsBalloon(button == forStars);
            button.CheckTutorialBuyBalloon(button == toBuy);
            button.CheckTutorialUpgradeBalloon(button == toUpgrade);
        }
        CheckSynergyBalloon(!IsUsing && (forStars ?? toBuy ?? toUpgrade) == null);
    }

    void CheckSynergyBalloon(bool isItsTurn) => BalloonMessageManager.CheckBalloon(
        isItsTurn && !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialSynergiesInfo), ref synergyBalloon,
        () => BalloonMessageManager.SpawnBalloon(
            Texts.Get("gui.balloon.tutorialSynergiesInfo.teamMenuInfo"), SynergyInfoButton.Object,
            CanvasGroup.Object, Corners.CornerType.Top, closeOnClick: true, 3, closeOnScroll: false));

    void ShowSynergies()
    {
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialSynergiesInfo, 1);
        CheckSynergyBalloon(isItsTurn: false);
        MenuManager.Instance.Present<SynergyInfoMenu>(menu => menu.Init(SynergyInfoButton.Object.Rect, Deck));
    }
}
