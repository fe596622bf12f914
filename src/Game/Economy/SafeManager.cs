using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Coins that the player has earned, but can only use after paying to open the safe.</summary>
public sealed class SafeManager : IPlayerProgress
{
    const string CoinsKey = "SafeManager.Coins";

    readonly StashedAmount coins = new("safe coins", "SafeManager.AddFromStash", () => MaxSafeValue);

    public static SafeManager Instance { get; } = new();

    public event Action<int> CoinsChanged = delegate { };
    public event Action<int> VisualCoinsChanged = delegate { };

    /// <summary>Raised when the safe has been emptied, with the number of coins.</summary>
    public event Action<int> SafeCleared = delegate { };

    public static int MaxSafeValue => WebConfigParams.Instance.SafeMaxCoins;
    public static int SafeMinValueForBuy => WebConfigParams.Instance.SafeMinValueForBuy;

    /// <summary>The price of opening the safe.</summary>
    public static QuestReward Cost => QuestReward.Parse(WebConfigParams.Instance.SafeCost);

    public int Coins => coins.Actual;

    /// <summary>The coins on the safe's bar, without those that are still flying.</summary>
    public int VisualCoins => coins.Visual;
    public bool IsFull => coins.IsFull;
    public bool IsVisualFull => VisualCoins >= MaxSafeValue;

    /// <summary>Whether there are enough coins in the safe for it to be opened.</summary>
    public bool IsCoinsInRange => Coins >= SafeMinValueForBuy && Coins <= MaxSafeValue;

    /// <summary>
    /// Whether the player has seen the safe since the game started, so that the map doesn't have to point at a full one.
    /// </summary>
    public bool IsFullBalloonShowed { get; set; }

    public SafeManager()
    {
        coins.ActualChanged += (current, _) => CoinsChanged(current);
        coins.VisualChanged += (current, _) => VisualCoinsChanged(current);
    }

    public void Init() => coins.RevealOnSceneChange();

    public void AddCoinsToSafe(int value)
    {
        if (!IsFull)
            coins.Add(value);
    }

    /// <inheritdoc cref="StashedAmount.AddToStash"/>
    public void AddToStash(int amount) => coins.AddToStash(amount);

    /// <inheritdoc cref="StashedAmount.Hide"/>
    public void AddToStashOnly(int amount) => coins.Hide(amount);

    /// <inheritdoc cref="StashedAmount.Reveal"/>
    public void AddFromStash(int amount) => coins.Reveal(amount);

    /// <summary>Returns the coins that go into the safe when the player earns this amount.</summary>
    public static QuestReward CalculateSafeCoinsReward(int earnedCoins) =>
        new() { SafeCoins = earnedCoins * WebConfigParams.Instance.SafeMultiplier };

    /// <summary>Gives the player the coins in the safe after he has paid to open it.</summary>
    public void PaymentReceived()
    {
        var contents = QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, Coins);
        contents.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        TakeCoinsFromSafe();
    }

    /// <summary>Empties the safe without giving the player its coins.</summary>
    public void TakeCoinsFromSafe()
    {
        int takenCoins = Coins;
        coins.Remove(takenCoins);
        Log.SafeInvoke(SafeCleared, takenCoins);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(CoinsKey, Coins);

    public void CleanupBeforeOnLoad() => coins.Load(0);

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => coins.Load(loaderServer.LoadItem(CoinsKey, 0));
}
