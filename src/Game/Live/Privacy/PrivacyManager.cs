using Skelmoor.SaveGame;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Stores whether the player has accepted the privacy terms. The advert networks wait for that, and never start because nothing in the
/// game asks him.
/// </summary>
public sealed class PrivacyManager : ISaveable
{
    public enum State { NeedAccept, AcceptedByUser, Count }

    const string AcceptedKey = "Privacy.IsAccepted";

    public event Action Accepted = delegate { };

    public static PrivacyManager Instance { get; } = new();

    public State PrivacyState { get; set; }

    public void Accept()
    {
        if (PrivacyState == State.AcceptedByUser)
            return;

        SetState(State.AcceptedByUser);
        Accepted();
    }

    public void SetState(State state)
    {
        PrivacyState = state;
        if (state == State.AcceptedByUser)
            InitConditionsManager.Instance.SetConditionFulfilled(InitConditionsManager.Condition.PrivacyAccepted);
    }

    /// <summary>Clears the consent. Anything already started with it keeps running until the game ends.</summary>
    public void WithdrawConsent() => PrivacyState = State.NeedAccept;

    public IEnumerator<float> CoShowPrivacyMenuUntilPrivacyAccepted()
    {
        // A consent that was loaded hasn't been reported to the advert networks yet.
        SetState(PrivacyState);
        if (PrivacyState == State.NeedAccept)
            MenuManager.Instance.Present<PrivacyAcceptMenu>(menu => menu.Init(PrivacyAcceptMenu.Mode.LoadingScreen));

        while (PrivacyState == State.NeedAccept)
            yield return Timing.WaitForFrame;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(AcceptedKey, (int)PrivacyState);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // The remainder is a valid state even if the saved number isn't.
        int savedState = loaderServer.LoadItem(AcceptedKey, 0);
        PrivacyState = (State)Math.Abs(savedState % (int)State.Count);
    }
}
