using Selection = Skelmoor.BalloonAppear.Selection;

namespace Skelmoor;

/// <summary>A tutorial with a single speech. It is completed when the driver has left, so it repeats if interrupted.</summary>
public abstract class SpeechTutorial(string name, string speechId, Selection selection) : BattleTutorialStep
{
    public override string TutorialName => name;

    protected override void OnActivated() => Speak();

    protected void Speak() => Speak(speechId, selection);

    protected override void OnDriverDisappeared()
    {
        MakePassed();
        Deactivate();
    }
}

/// <summary>A speech during a fight. The cards stay visible, and it is completed as soon as it starts.</summary>
public abstract class UnscriptedStep(string name, string speechId, Selection selection) : SpeechTutorial(name, speechId, selection)
{
    protected override CanvasGroup[] GetElementsToDisable() => [Hud.TopLeftPanels, Hud.ResourceBars.GetOrAdd<CanvasGroup>()];

    protected override void OnActivated()
    {
        MakePassed();
        base.OnActivated();
    }
}

public sealed class TutorialMorale() : SpeechTutorial(TutorialStorage.BattleTutorialNameMorale, "morale.1", Selection.MoraleIcon);

public sealed class TutorialEliteUnit() : UnscriptedStep(TutorialStorage.BattleTutorialNameEliteUnit, "elite.1", Selection.EliteUnit);

/// <summary>Explains that the player's dead rise as zombies, before it first happens.</summary>
public sealed class TutorialRising() : UnscriptedStep(TutorialStorage.BattleTutorialNameRising, "rising.1", Selection.Rising);

/// <summary>Explains that people now have a longer cooldown. An arrow points at the countdown.</summary>
public sealed class TutorialRest() : UnscriptedStep(TutorialStorage.BattleTutorialNameRest, "rest.1", Selection.Empty)
{
    protected override void OnActivated()
    {
        base.OnActivated();
        var unitsOnCooldown = Deck.Where(unit => !Battle.CooldownManager.IsCooldownOver(unit));
        CreatureType? firstUnit = unitsOnCooldown.Cast<CreatureType?>().FirstOrDefault();
        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(firstUnit);
    }

    protected override void OnDriverStartDisappear()
    {
        base.OnDriverStartDisappear();
        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(null);
    }

    protected override void OnDeactivating()
    {
        if (Hud.Exists())
            Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(null);
    }
}

public sealed class TutorialMinigun() : UnscriptedStep(TutorialStorage.BattleTutorialNameMinigun, "minigun.1", Selection.RageButton)
{
    protected override void OnActivated()
    {
        Balloon.SetMinigunRageCost(WaterManager.MaxRage);
        base.OnActivated();
    }
}

/// <summary>Explains the final wave. The balloon's picture of the wave bar blinks once the whole text is visible.</summary>
public sealed class TutorialFinalWave() : UnscriptedStep(TutorialStorage.BattleTutorialNameFinalWave, "finalbar.1", Selection.FinalWave)
{
    Tweener? blinkTween;

    protected override void OnActivated()
    {
        base.OnActivated();
        Balloon.BalloonTextAppeared += Blink;
    }

    void Blink() => blinkTween ??= Balloon.ImageFinalWave.TweenAlpha(0.25f, 0.5f).WithEase(Ease.Linear).WithYoyo().On(TweenClock.Unscaled);

    protected override void OnDeactivating()
    {
        Balloon.BalloonTextAppeared -= Blink;
        TweenUtils.KillAndNull(ref blinkTween);
    }
}

/// <summary>Starts the first battle with a medkit: the driver speaks when the bus has stopped.</summary>
public sealed class TutorialMedkit() : SpeechTutorial(TutorialStorage.BattleTutorialNameMedkit, "medkit.1", Selection.Medkit)
{
    public override bool CanStart => base.CanStart && Deck.Contains(CreatureType.item_medkit);

    protected override void OnActivated()
    {
        Battle.ZombieSpawner.BeginSpawn(GameController.Settings.Mission);
        EnterSpeechMode(animate: false);
        Battle.BattleBus.CarSlowsFinished += Speak;
    }

    protected override void OnDeactivating() => Battle.BattleBus.CarSlowsFinished -= Speak;
}
