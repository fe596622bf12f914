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

    /// <summary>What the unit does; it calls <see cref="StartCooldown"/> when the special is used up.</summary>
    public required Func<IEnumerator<float>> Action { get; init; }

    /// <summary>Whether the special would currently be useful. Called whenever the unit's health changes.</summary>
    public Func<bool> IsUseful { get; init; } = () => true;

    public bool IsAvailable => IsBattleRunning && IsOwnerFree && !isOnCooldown && IsUseful();

    // Blocked means that people still wait for the fight to begin.
    static bool IsBattleRunning =>
        GameController.Instance.BattleState == GameController.BattleStateEnum.InProgress && !GameController.Instance.Blocked;

    bool IsOwnerFree => human is { IsDead: false, IsFrozen: false, PushFreezeDebuffActive: false, CustomMainLoopAction: null };

    public void Init(CommonHumanBehaviour owner)
    {
        human = owner;
        if (human.IsControllable)
        {
            button = human.BattleUnit.GetBattleUnitButtonInstance(human.UnitButtonOffset);
            button.Init(ButtonType);
            button.Clicked += Request;
        }

        human.FreezeEffectChanged += _ => UseOrUpdateButton();
        human.PushFreezeDebuffActiveChanged += UseOrUpdateButton;
        human.CustomMainLoopActionComplete += UseOrUpdateButton;
        human.Creature.HealthPoints.Changed += UseOrUpdateButton;
        GameController.Instance.BattleEnded += UseOrUpdateButton;
        GameController.Instance.BlockedSet += UseOrUpdateButton;
        UseOrUpdateButton();
    }

    protected override void OnDestroy()
    {
        if (!GameController.Instance.Exists())
            return;

        GameController.Instance.BattleEnded -= UseOrUpdateButton;
        GameController.Instance.BlockedSet -= UseOrUpdateButton;
    }

    /// <summary>Uses the special, if that is currently possible.</summary>
    public void Request()
    {
        if (!IsAvailable)
            return;

        human.SetCustomMainLoopAction(Action());
        button?.Toggle(false);
    }

    public void StartCooldown(float seconds)
    {
        isOnCooldown = true;
        this.RunRoutineOnSceneObject(CoCoolDown(seconds), Segment.FixedStep);
    }

    IEnumerator<float> CoCoolDown(float seconds)
    {
        yield return Timing.WaitForSeconds(seconds);
        isOnCooldown = false;
        UseOrUpdateButton();
    }

    /// <summary>Uses the special if it is possible and there is no button for it. Otherwise shows or hides the button.</summary>
    void UseOrUpdateButton()
    {
        if (button == null)
            Request();
        else
            button.Toggle(IsAvailable);
    }
}
