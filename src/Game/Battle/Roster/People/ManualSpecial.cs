using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A unit with a special action that the player triggers with a button.</summary>
public interface IHasManualSpecial
{
    ManualSpecial Special { get; }
}

/// <summary>
/// A special action with a button over its owner, visible while it can be used. Units that aren't the player's use it as soon as possible.
/// It replaces the owner's next decision.
/// </summary>
public sealed class ManualSpecial : Component
{
    CommonHumanBehaviour human = null!;
    BattleUnitButton? button;
    bool isOnCooldown;

    public required BattleUnitButton.Type ButtonType { get; init; }

    /// <summary>What the unit does; it calls <see cref="StartActionCooldown"/> when the special is used up.</summary>
    public required Func<IEnumerator<float>> Action { get; init; }

    /// <summary>Whether the special would currently be useful. Called whenever the unit's health changes.</summary>
    public Func<bool> IsUseful { get; init; } = () => true;

    /// <summary>Whether the special can be used now.</summary>
    public bool IsActionRequestAvailable => IsBattleRunning && IsOwnerFree && !isOnCooldown && IsUseful();

    // Blocked means that people still wait for the fight to begin.
    static bool IsBattleRunning => GameController.Instance.IsInProgress && !GameController.Instance.Blocked;

    bool IsOwnerFree => human is { IsDead: false, IsFrozen: false, PushFreezeDebuffActive: false, CustomMainLoopAction: null };

    public void Init(CommonHumanBehaviour owner)
    {
        human = owner;
        if (human.IsControllable)
        {
            button = human.BattleUnit.GetBattleUnitButtonInstance(human.UnitButtonOffset);
            button.Init(ButtonType);
            button.Clicked += RequestSpecialAction;
        }

        human.FreezeEffectChanged += _ => CheckSpecialAction();
        human.PushFreezeDebuffActiveChanged += CheckSpecialAction;
        human.CustomMainLoopActionComplete += CheckSpecialAction;
        human.Creature.HealthPoints.Changed += CheckSpecialAction;
        GameController.Instance.BattleEnded += CheckSpecialAction;
        GameController.Instance.BlockedSet += CheckSpecialAction;
        CheckSpecialAction();
    }

    protected override void OnDestroy()
    {
        if (!GameController.Instance.Exists())
            return;

        GameController.Instance.BattleEnded -= CheckSpecialAction;
        GameController.Instance.BlockedSet -= CheckSpecialAction;
    }

    /// <summary>Uses the special, if that is currently possible.</summary>
    public void RequestSpecialAction()
    {
        if (!IsActionRequestAvailable)
            return;

        human.SetCustomMainLoopAction(Action());
        button?.Toggle(false);
    }

    public void StartActionCooldown(float seconds)
    {
        isOnCooldown = true;
        this.RunRoutineOnSceneObject(CoCoolDown(seconds), Segment.FixedStep);
    }

    IEnumerator<float> CoCoolDown(float seconds)
    {
        yield return Timing.WaitForSeconds(seconds);
        isOnCooldown = false;
        CheckSpecialAction();
    }

    /// <summary>Uses the special if it is possible and there is no button for it. Otherwise shows or hides the button.</summary>
    void CheckSpecialAction()
    {
        if (button == null)
            RequestSpecialAction();
        else
            button.Toggle(IsActionRequestAvailable);
    }
}
