using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The commands of the event service. <see cref="WECommunicationEvents"/> tells how they went.</summary>
public interface IWeeklyEventCommunication
{
    string CurrentAttemptNickname { get; }

    /// <param name="isLightRequest">the schedule without the top list</param>
    void RequestState(bool isLightRequest, bool isUserActionRequest);

    void RequestRewardByTop();

    void RequestStart();

    /// <summary>Notes a battle's score, which stays in the profile until it has reached the service.</summary>
    void NoteResults(int currentBattleScore) { }

    void SendResults(int currentBattleScore);

    void RequestChangeTimeOffset(int timeOffset);

    void SendXmasDeck(WEXmasDeck deck);

    void ReceiveXmasDeck(int wave);

    /// <summary>Breaks off all commands. None of them reports an outcome.</summary>
    void CleanupBeforeOnLoad();

    void OnSave(ISaver saverLocal, ISaver saverServer) { }

    void OnLoad(ILoader loaderLocal, ILoader loaderServer) { }
}
