using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The commands of the event service. Results arrive through <see cref="WECommunicationEvents"/>.</summary>
public interface IWeeklyEventCommunication
{
    string CurrentAttemptNickname { get; }

    /// <param name="isLightRequest">requests the schedule without the top list</param>
    /// <param name="isUserActionRequest">whether the player caused it; then he is told again if he has to update the game</param>
    void RequestState(bool isLightRequest, bool isUserActionRequest);

    /// <summary>Requests the prize for the player's place in an event that is over.</summary>
    void RequestRewardByTop();

    /// <summary>Asks the service to begin an attempt, to which the results will belong.</summary>
    void RequestStart();

    /// <summary>Keeps a battle's score in the profile until the service has received it.</summary>
    void SaveResults(int currentBattleScore) { }

    void SendResults(int currentBattleScore);

    /// <summary>Sets the service's clock ahead by this many seconds, for developers.</summary>
    void RequestChangeTimeOffset(int timeOffset);

    /// <summary>Offers the player's units to other players as a rival's.</summary>
    void SendXmasDeck(WEXmasDeck deck);

    /// <summary>Requests the units of another player, who is the rival in this wave.</summary>
    void ReceiveXmasDeck(int wave);

    /// <summary>Cancels all commands without reporting a result.</summary>
    void CleanupBeforeOnLoad();

    void OnSave(ISaver saverLocal, ISaver saverServer) { }

    void OnLoad(ILoader loaderLocal, ILoader loaderServer) { }
}
