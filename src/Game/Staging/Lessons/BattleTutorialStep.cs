namespace Skelmoor;

/// <summary>
/// One tutorial of the battle. While the driver speaks, stripes frame the picture and the controls are hidden; they come back when she
/// begins to leave. The <see cref="TutorialManager"/> activates each at most once.
/// </summary>
public abstract class BattleTutorialStep
{
    bool isActive;

    public event Action<BattleTutorialStep> Deactivated = delegate { };

    /// <summary>Its id in the <see cref="TutorialStorage"/>.</summary>
    public abstract string TutorialName { get; }

    /// <summary>Asked of those that may open a battle.</summary>
    public virtual bool CanStart => !IsPassed();

    protected GameController Battle { get; } = GameController.Instance;
    protected CanvasHudBattle Hud => Battle.Hud;
    protected BalloonAppear Balloon => Hud.DriverMenu.Balloon;
    protected WaterManager WaterManager => Battle.LeftTeam.WaterManager;
    protected static IReadOnlyList<CreatureType> Deck => GameController.Settings.PlayerDeck;
    protected bool IsUiDisabled { get; private set; }

    /// <summary>The bars stay, so that the driver can talk about them.</summary>
    protected virtual CanvasGroup[] GetElementsToDisable() => [Hud.TopLeftPanels, Hud.UnitsPanel.Object.GetOrAdd<CanvasGroup>()];

    public bool IsPassed() => TutorialStorage.Instance.IsTutorialPassed(TutorialName);

    protected void MakePassed()
    {
        Log.Line("BaseTutorialStep.MakePassed " + TutorialName);
        TutorialStorage.Instance.UpdateTutorial(TutorialName, 0);
    }

    public void Activate()
    {
        isActive = true;
        Hud.DriverMenu.Driver.CharacterStartedDisappearing += OnDriverStartDisappear;
        Hud.DriverMenu.Driver.CharacterDisappeared += OnDriverGone;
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
            Hud.DriverMenu.Driver.CharacterDisappeared -= OnDriverGone;
        }
        OnDeactivating();
        Battle.TutorialManager.IsTutorialUIActive = false;
        Deactivated(this);
    }

    protected abstract void OnActivated();

    /// <summary>Also when the battle ends or its scene goes: whatever was subscribed to is let go here.</summary>
    protected virtual void OnDeactivating() { }

    /// <summary>Called after each speech, when the battle goes on.</summary>
    protected abstract void OnDriverDisappeared();

    /// <summary>The controls go before the driver comes, as when the bus is still arriving.</summary>
    protected void TakeScreen(bool animate)
    {
        if (!Hud.Stripes.Active || !IsUiDisabled)
            Hud.Stripes.Show(animate);
        SetControlsShown(false);
        Battle.TutorialManager.IsTutorialUIActive = true;
    }

    /// <param name="speech">the key of its text, after "balloon.tutorial_"</param>
    protected void Speak(string speech, BalloonAppear.Selection selection)
    {
        TakeScreen(animate: true);
        Balloon.BalloonDescId = "balloon.tutorial_" + speech;
        Hud.DriverMenu.BeginDriverAppearing(selection);
    }

    protected virtual void OnDriverStartDisappear()
    {
        Hud.Stripes.Hide(animate: true);
        SetControlsShown(true);
    }

    void OnDriverGone()
    {
        Battle.TutorialManager.IsTutorialUIActive = false;
        OnDriverDisappeared();
    }

    void SetControlsShown(bool areShown)
    {
        IsUiDisabled = !areShown;
        Hud.TogglePanels(GetElementsToDisable(), areShown);
    }

    protected CreatureCost CostOf(CreatureType unit) => Battle.HireDesk.GetCost(unit);

    /// <summary>Its card is ready and can be paid.</summary>
    protected void MakeAffordable(CreatureType unit)
    {
        Battle.CooldownManager.ForceCooldownEnd(unit);
        WaterManager.CompensateResources(CostOf(unit));
    }
}
