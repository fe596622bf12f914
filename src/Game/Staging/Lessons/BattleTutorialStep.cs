namespace Skelmoor;

/// <summary>
/// A tutorial in battle. While the driver speaks, black bars frame the picture and the controls are hidden; they return when she starts to
/// leave. The <see cref="TutorialManager"/> activates each tutorial at most once.
/// </summary>
public abstract class BattleTutorialStep
{
    bool isActive;

    public event Action<BattleTutorialStep> Deactivated = delegate { };

    /// <summary>The tutorial's id in the <see cref="TutorialStorage"/>.</summary>
    public abstract string TutorialName { get; }

    /// <summary>Whether the tutorial starts this battle. Not used for those that come later in a battle.</summary>
    public virtual bool CanStart => !IsPassed();

    protected GameController Battle { get; } = GameController.Instance;
    protected CanvasHudBattle Hud => Battle.Hud;
    protected BalloonAppear Balloon => Hud.DriverMenu.Balloon;
    protected WaterManager WaterManager => Battle.LeftTeam.WaterManager;
    protected static IReadOnlyList<CreatureType> Deck => GameController.Settings.PlayerDeck;

    /// <summary>Whether the controls are hidden for a speech.</summary>
    protected bool IsUiDisabled { get; private set; }

    /// <summary>Returns the elements to hide while the driver speaks. The bars stay visible, so that she can refer to them.</summary>
    protected virtual CanvasGroup[] GetElementsToDisable() => [Hud.TopLeftPanels, Hud.UnitsPanel.Object.GetOrAdd<CanvasGroup>()];

    public bool IsPassed() => TutorialStorage.Instance.IsTutorialPassed(TutorialName);

    /// <summary>Records that the player has completed this tutorial.</summary>
    protected void MakePassed()
    {
        Log.Info("BaseTutorialStep.MakePassed " + TutorialName);
        TutorialStorage.Instance.UpdateTutorial(TutorialName, param: 0);
    }

    public void Activate()
    {
        isActive = true;
        Log.Info("IsTutorialStepInProgress = true");
        Hud.DriverMenu.Driver.CharacterStartedDisappearing += OnDriverStartDisappear;
        Hud.DriverMenu.Driver.CharacterDisappeared += FinishSpeech;
        OnActivated();
    }

    public void Deactivate()
    {
        if (!isActive)
            return;

        isActive = false;

        if (Hud.Exists())
        {
            Hud.DriverMenu.Driver.CharacterStartedDisappearing -= OnDriverStartDisappear;
            Hud.DriverMenu.Driver.CharacterDisappeared -= FinishSpeech;
        }

        OnDeactivating();
        Battle.TutorialManager.IsTutorialUIActive = false;
        Deactivated(this);
        Log.Info("IsTutorialStepInProgress = false");
    }

    protected abstract void OnActivated();

    /// <summary>Unsubscribes from events. Called at the end, even if the battle ends or its scene is destroyed.</summary>
    protected virtual void OnDeactivating() { }

    /// <summary>Called after each speech, when the battle continues.</summary>
    protected abstract void OnDriverDisappeared();

    /// <summary>
    /// Hides the controls and shows the black bars, for a speech that starts now or later, such as when the bus has arrived.
    /// </summary>
    protected void EnterSpeechMode(bool animate)
    {
        // bars that are just disappearing are still active, but the controls have returned
        if (!Hud.Stripes.Active || !IsUiDisabled)
            Hud.Stripes.Show(animate);

        DisableUI();
        Battle.TutorialManager.IsTutorialUIActive = true;
    }

    /// <param name="speechId">the part of the text's key after "balloon.tutorial_"</param>
    protected void Speak(string speechId, BalloonAppear.Selection selection)
    {
        EnterSpeechMode(animate: true);
        Balloon.BalloonDescId = "balloon.tutorial_" + speechId;
        Hud.DriverMenu.BeginDriverAppearing(selection);
    }

    /// <summary>Called when a speech is over. Brings the controls back.</summary>
    protected virtual void OnDriverStartDisappear()
    {
        Hud.Stripes.Hide(animate: true);
        EnableUI();
    }

    void FinishSpeech()
    {
        Battle.TutorialManager.IsTutorialUIActive = false;
        OnDriverDisappeared();
    }

    void DisableUI()
    {
        IsUiDisabled = true;
        Hud.SetPanelsVisible(GetElementsToDisable(), areShown: false);
    }

    void EnableUI()
    {
        IsUiDisabled = false;
        Hud.SetPanelsVisible(GetElementsToDisable(), areShown: true);
    }

    protected CreatureCost GetCost(CreatureType unit) => Battle.HireDesk.GetCost(unit);

    /// <summary>Makes a unit's card ready, and gives the player enough resources for it.</summary>
    protected void MakeBuyable(CreatureType unit)
    {
        Battle.CooldownManager.ForceCooldownEnd(unit);
        WaterManager.CompensateResources(GetCost(unit));
    }
}
