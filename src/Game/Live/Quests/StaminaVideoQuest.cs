using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Fuel for an advert. Offered from when fuel runs low until the tank is full or the player declines.</summary>
public sealed class StaminaVideoQuest : VideoQuest
{
    readonly StaminaManager fuel = StaminaManager.Instance;

    public bool IsAboveLowStamina => fuel.Stamina > WebConfigParams.Instance.VideoLowStamina;

    /// <summary>Whether the offer remains although fuel is no longer low: until the tank is full or the player declines.</summary>
    public bool IsAvailableAboveLowStamina { get; set; }

    bool IsOffered => !fuel.IsFull && (IsAvailableAboveLowStamina || !IsAboveLowStamina);

    public override QuestReward Reward => QuestReward.Parse(WebConfigParams.Instance.VideoStaminaReward);

    public StaminaVideoQuest(string videoQuestPrefix) : base(videoQuestPrefix) => fuel.StaminaChanged += OnStaminaChanged;

    public override void Dispose()
    {
        fuel.StaminaChanged -= OnStaminaChanged;
        base.Dispose();
    }

    // Low fuel starts the offer. Refuelling only ends it when the tank is full.
    void OnStaminaChanged(int oldValue, int newValue) => IsAvailableAboveLowStamina = IsOffered;

    protected override bool CheckIsVideoAvailable() => IsOffered && base.CheckIsVideoAvailable();

    /// <summary>Ends the offer, unless fuel is still low.</summary>
    public override void Reject() => IsAvailableAboveLowStamina &= !IsAboveLowStamina;

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + nameof(IsAvailableAboveLowStamina), IsAvailableAboveLowStamina);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        IsAvailableAboveLowStamina = loaderServer.LoadItem(VideoQuestPrefix + nameof(IsAvailableAboveLowStamina), false) && !fuel.IsFull;
    }
}
