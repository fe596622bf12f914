namespace Skelmoor;

/// <summary>Runs each action once, as soon as all of its conditions are fulfilled.</summary>
public sealed class InitConditionsManager
{
    public enum Condition
    {
        ConfigLoaded,
        PrivacyAccepted,
        TrackingAuthorizationStatusReceived,
        AdvertiserTrackingEnabledFlagSentToFacebook,
    }

    readonly HashSet<Condition> fulfilledConditions = [];
    readonly List<(Action Action, Condition[] Required)> waitingActions = [];

    public static InitConditionsManager Instance { get; } = new();

    public void SetConditionFulfilled(Condition condition)
    {
        if (!fulfilledConditions.Add(condition))
            return;

        Log.Info($"InitConditionsManager.SetConditionFulfilled {condition}");
        ExecuteAllActions();
    }

    public void RegisterCallback(Action action, params Condition[] requiredConditions)
    {
        if (requiredConditions.Length == 0)
            throw new ArgumentException("At least one condition is required.", nameof(requiredConditions));
        if (waitingActions.Exists(waiting => waiting.Action == action))
            throw new ArgumentException("The action is already registered.", nameof(action));

        waitingActions.Add((action, [.. requiredConditions]));
        ExecuteAllActions();
    }

    /// <summary>Runs all actions that are ready. Each is removed first, because it may register others or fulfil conditions.</summary>
    public void ExecuteAllActions()
    {
        int readyIndex = FindReadyActionIndex();
        while (readyIndex >= 0)
        {
            var action = waitingActions[readyIndex].Action;
            waitingActions.RemoveAt(readyIndex);
            action();
            readyIndex = FindReadyActionIndex();
        }
    }

    /// <summary>Returns the index of an action whose conditions are all fulfilled; -1 if there is none.</summary>
    int FindReadyActionIndex() => waitingActions.FindIndex(waiting => fulfilledConditions.IsSupersetOf(waiting.Required));
}
