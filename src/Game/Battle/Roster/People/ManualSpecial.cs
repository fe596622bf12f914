using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A unit whose special the player sets off with a button.</summary>
public interface IHasManualSpecial
{
    ManualSpecial Special { get; }
}

/// <summary>
/// A special with a button over its owner, which shows for as long as it can be used. A unit that isn't the player's uses it as soon as
/// possible. It takes the place of the owner's next decision.
/// </summary>
public sealed class ManualSpecial : Component
{
    CommonHumanBehaviour human = null!;
    BattleUnitButton? button;
    bool isOnCooldown;

    public required BattleUnitButton.Type ButtonType { get; init; }

    /// <summary>What the unit does; it calls <see cref="StartCooldown"/> when the special is spent.</summary>
    public required Func<IEnumerator<float>> Action { get; init; }

    /// <summary>Whether the special would do any good now. Asked whenever the unit's health changes.</summary>
    public Func<bool> IsOfUse { get; init; } = static () => true;

    public bool IsAvailable => IsFightOn && IsOwnerFree && !isOnCooldown && IsOfUse();

    static bool IsFightOn =>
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
        human.FreezeEffectChanged += _ => Check();
        human.PushFreezeDebuffActiveChanged += Check;
        human.CustomMainLoopActionComplete += Check;
        human.Creature.HealthPoints.Changed += Check;
        GameController.Instance.BattleEnded += Check;
        GameController.Instance.BlockedSet += Check;
        Check();
    }

    protected override void OnDestroy()
    {
        if (!GameController.Instance.Exists())
            return;
        GameController.Instance.BattleEnded -= Check;
        GameController.Instance.BlockedSet -= Check;
    }

    /// <summary>Uses the special, if that is possible now.</summary>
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
        Check();
    }

    void Check()
    {
        if (button == null)
            Request();
        else
            button.Toggle(IsAvailable);
    }
}
