namespace Skelmoor;

/// <summary>
/// Guides the player through the first mission, each time it is played. The cutscene adds the driver and the zombies; this tutorial points
/// at the cheapest card, stops the water until the first hire, and explains the water when the player can afford the second one.
/// </summary>
public sealed class TutorialHireNakedCS : BattleTutorialStep
{
    /// <summary>The cutscene that this tutorial plays, and the one that the first starts at its end.</summary>
    static readonly CutsceneManager.CutsceneId mainCutsceneId = new("HireNaked"), secondaryCutsceneId = new("HireNakedA");

    bool hasHired;
    bool didShowSecondPart;

    public override string TutorialName => TutorialStorage.BattleTutorialNameHireNaked;

    public override bool CanStart => GameController.Settings.Mission.Id == MissionsStorage.FirstMissionId;

    protected override void OnActivated()
    {
        Battle.SkipBusSlowingAnimation();
        if (GetCheapestUnit(checkCooldown: false) is { } cheapest)
            MakeBuyable(cheapest);

        EnterSpeechMode(animate: false);
        SetResourcesActive(false);
        WaterManager.ResourcesChanged += OnResourcesCountChanged;
        Events.Instance.UnitHired += OnUnitHired;

        if (CutsceneManager.Instance?.Play(mainCutsceneId, isMain: true) == null)
            SkipTutorial();
        else
            Battle.ZombieSpawner.IsWavePlayedByCutscene = true;
    }

    /// <summary>Ends the tutorial and starts the waves, which otherwise come from the cutscene.</summary>
    void SkipTutorial()
    {
        // Brings the controls back, as after a speech.
        OnDriverStartDisappear();
        Deactivate();
        SetResourcesActive(true);
        Battle.ZombieSpawner.BeginSpawn(GameController.Settings.Mission);
    }

    /// <summary>Returns the cheapest unit that costs water. Ties go to the first one in the deck.</summary>
    /// <param name="checkCooldown">whether to skip cards that are cooling down</param>
    CreatureType? GetCheapestUnit(bool checkCooldown)
    {
        var units = Deck.Where(unit => GetCost(unit).Resource == WaterManager.Resource.Water);
        if (checkCooldown)
            units = units.Where(unit => Battle.CooldownManager.IsCooldownOver(unit));

        return units.OrderBy(unit => GetCost(unit).Amount).Cast<CreatureType?>().FirstOrDefault();
    }

    /// <summary>Returns the cheapest unit whose card is ready; null if there is none, or if the player can't pay for it yet.</summary>
    CreatureType? GetUnitToHire()
    {
        if (GetCheapestUnit(checkCooldown: true) is not { } unit)
            return null;

        return WaterManager.CanSpendResources(GetCost(unit)) ? unit : null;
    }

    /// <summary>Points at the card to buy. The arrow doesn't move, even if a cheaper card becomes ready.</summary>
    void UpdateArrow()
    {
        var unit = IsUiDisabled ? null : GetUnitToHire();
        if (unit == null || Hud.TutorialArrowHireUnit.Target == null)
            Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(unit);
    }

    void SetResourcesActive(bool areActive)
    {
        Hud.ResourceBars.Active = areActive;
        WaterManager.SetActive(areActive);
    }

    bool CanDriverSpeak => !Battle.IsBattlePaused && !Battle.TutorialManager.IsDriverTalking;

    void OnUnitHired(CreatureType unit)
    {
        hasHired = true;
        SetResourcesActive(true);

        // The arrow leaves the card that was just bought, and may point at the next one.
        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(null);
        UpdateArrow();
    }

    void OnResourcesCountChanged()
    {
        if (hasHired && !didShowSecondPart && GetUnitToHire() != null && CanDriverSpeak)
        {
            didShowSecondPart = true;
            Speak("1.3", BalloonAppear.Selection.WaterBar);
        }

        UpdateArrow();
    }

    protected override void OnDriverStartDisappear()
    {
        base.OnDriverStartDisappear();
        UpdateArrow();
    }

    protected override void OnDriverDisappeared()
    {
        if (didShowSecondPart)
        {
            MakePassed();
            return;
        }

        // Without a card for water, the hire that would show the bars may never come.
        if (GetCheapestUnit(checkCooldown: false) == null)
            SetResourcesActive(true);
    }

    protected override void OnDeactivating()
    {
        WaterManager.ResourcesChanged -= OnResourcesCountChanged;
        Events.Instance.UnitHired -= OnUnitHired;

        // During a fight, this is called only if there is no cutscene, or if the whole scene is being closed. Nothing is left to undo then.
        if (Battle.IsInProgress || !Hud.Exists())
            return;

        Hud.TutorialArrowHireUnit.PlaceArrowAtUnit(null);
        EndCutscene();
    }

    /// <summary>Ends the cutscene. If its driver is on the road, she is replaced by the bus's own driver, who walks back.</summary>
    void EndCutscene()
    {
        Vector3? position = Battle.BillReferenceManager.IsBillActive ? Battle.BillReferenceManager.LastBillPosition : null;
        CutsceneManager.Instance?.DestroyCutscene(secondaryCutsceneId);
        if (position != null)
            ((BattleBus)Battle.BattleBus).DriverMoveFromBus.ImmediateFallback(position.Value);
    }
}
