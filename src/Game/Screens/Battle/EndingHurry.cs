namespace Skelmoor;

/// <summary>A screen that builds itself up until the player can go on.</summary>
public interface IResultScreen
{
    bool OffersWayOn { get; }
}

/// <summary>Once a battle is decided, a click or the enter key hurries all that is only there to be seen, until there is a way on.</summary>
public sealed class EndingHurry : Component, IFrame
{
    /// <summary>No frame takes the game further than three usual ones.</summary>
    const float Speed = 3;

    readonly GameController battle = GameController.Instance;

    public required MenuManager Menus { get; init; }

    /// <summary>The last scene of the story tells something, and has its own way to be skipped.</summary>
    static bool HasLastWords => GameController.Settings.Mission is { IsCephalopodaMission: true };

    bool IsWaiting => Menus.CurrentMenu switch
    {
        null => battle.BattleState != GameController.BattleStateEnum.InProgress && !HasLastWords,
        IResultScreen result => !result.OffersWayOn,
        _ => false,
    };

    static bool IsAsked => Input.IsPressed(Key.Enter) || Input.IsPressed(Key.Space) || Input.Changes.Any(static it => it.IsPress);

    public void OnFrame()
    {
        if (battle.BattleState == GameController.BattleStateEnum.InProgress)
            return;
        if (!IsWaiting)
            battle.BattleSpeed = 1;
        else if (IsAsked)
            battle.BattleSpeed = Speed;
    }
}
