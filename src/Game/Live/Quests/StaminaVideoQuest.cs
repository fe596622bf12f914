using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Fuel for an advert. Offered from when fuel runs low until the tank is full or the player declines.</summary>
public sealed class StaminaVideoQuest : VideoQuest
{
    readonly StaminaManager tank = StaminaManager.Instance;

    public bool IsAboveLowStamina => tank.Stamina > WebConfigParams.Instance.VideoLowStamina;

    public bool IsAvailableAboveLowStamina { get; set; }

    bool IsFuelWanted => !tank.IsFull && (IsAvailableAboveLowStamina || !IsAboveLowStamina);

    public override QuestReward Reward => QuestReward.Parse(WebConfigParams.Instance.VideoStaminaReward);

    public StaminaVideoQuest(string videoQuestPrefix) : base(videoQuestPrefix) => tank.StaminaChanged += OnStaminaChanged;

    public override void Dispose()
    {
        tank.StaminaChanged -= OnStaminaChanged;
        base.Dispose();
    }

    void OnStaminaChanged(int oldValue, int newValue) => IsAvailableAboveLowStamina = IsFuelWanted;

    protected override bool CheckIsVideoAvailable() => IsFuelWanted && base.CheckIsVideoAvailable();

    public override void Reject() => IsAvailableAboveLowStamina &= !IsAboveLowStamina;

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + nameof(IsAvailableAboveLowStamina), IsAvailableAboveLowStamina);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        IsAvailableAboveLowStamina = loaderServer.LoadItem(VideoQuestPrefix + nameof(IsAvailableAboveLowStamina), false) && !tank.IsFull;
    }
}
