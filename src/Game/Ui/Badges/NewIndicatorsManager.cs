/*
 * Holds an on/off flag for each of a fixed set of keys and raises an event when one flips. The
 * constructor creates the indicators once, so a subscriber can keep the object that Get returns.
 * Changes by key notify subscribers, while cleanup and loading set flags silently. OnLoad only
 * switches flags on, so CleanupBeforeOnLoad must run first to clear old ones.
 */
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Tracks what has changed since the player last looked. Each change is shown by a <see cref="NewIndicator"/>.</summary>
public sealed class NewIndicatorsManager : ISaveable
{
    public const string KeySellerDeals = "SellerDeals", KeyShopBundleOffer = "ShopBundleOffer", KeyTickets = "Tickets";
    public const string KeyValuePacks = "ValuePacks", KeySkinOffers = "SkinOffers", KeyNews = "News";

    const string ActiveKey = "NewIndicators.Active";

    public sealed class Indicator(string name)
    {
        /// <summary>
        /// Starts with an empty handler, so raising it needs no null check.
        /// </summary>
        public event Action<Indicator, bool> StateChanged = delegate { };

        public string Name { get; } = name;
        public bool IsActive { get; private set; }

        public void ChangeState(bool newState, bool raiseEvent)
        {
            if (IsActive == newState)
                return;

            // Set before the event, because a handler may call back: NewIndicator can answer true
            // with ChangeState(false), which would return early if IsActive were still false.
            IsActive = newState;
            if (!raiseEvent)
                return;

            Log.Info($"NewIndicator.ChangeState {Name} to {newState}");
            StateChanged(this, newState);
        }
    }

    /// <summary>
    /// Ordinal sorting keeps the saved names in the same order on any system language.
    /// </summary>
    readonly SortedDictionary<string, Indicator> indicators = new(StringComparer.Ordinal);

    public static NewIndicatorsManager Instance { get; } = new();

    NewIndicatorsManager()
    {
        foreach (string name in new[] { KeySellerDeals, KeyShopBundleOffer, KeyTickets, KeyValuePacks, KeySkinOffers, KeyNews })
            indicators[name] = new Indicator(name);
    }

    /// <summary>Returns null for an unknown name.</summary>
    public Indicator? Get(string name) => indicators.GetValueOrDefault(name);

    /// <summary>
    /// Throws KeyNotFoundException for an unknown key, unlike Get.
    /// </summary>
    public void ChangeState(string key, bool state) => indicators[key].ChangeState(state, raiseEvent: true);

    /// <summary>Marks something as new to the player.</summary>
    public void Activate(string key) => ChangeState(key, state: true);

    /// <summary>Removes the mark for something new.</summary>
    public void Deactivate(string key) => ChangeState(key, state: false);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var activeNames = indicators.Values.Where(it => it.IsActive).Select(it => it.Name);
        saverServer.SaveItem(ActiveKey, new JsonArray([.. activeNames]));
    }

    public void CleanupBeforeOnLoad()
    {
        foreach (var indicator in indicators.Values)
            indicator.ChangeState(newState: false, raiseEvent: false);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // A null result counts as an empty list and leaves the flags as they are.
        var activeNames = loaderServer.LoadItem(ActiveKey, (JsonArray?)null) ?? [];
        // Saved names without an indicator are skipped.
        foreach (var name in activeNames)
            Get($"{name}")?.ChangeState(newState: true, raiseEvent: false);
    }
}
