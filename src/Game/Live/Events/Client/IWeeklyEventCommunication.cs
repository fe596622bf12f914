namespace Skelmoor;

/// <summary>The commands of the event service. <see cref="WECommunicationEvents"/> tells how they went.</summary>
public interface IWeeklyEventCommunication
{
    string CurrentAttemptNickname { get; }

    /// <param name="isLightRequest">the schedule without the top list</param>
    void RequestState(bool isLightRequest, bool isUserActionRequest);

    void RequestRewardByTop();

    void RequestStart();

    void SendResults(int currentBattleScore);

    void RequestChangeTimeOffset(int timeOffset);

    void SendXmasDeck(WEXmasDeck deck);

    void ReceiveXmasDeck(int wave);

    /// <summary>Commands that run end without an outcome.</summary>
    void CleanupBeforeOnLoad();
}
