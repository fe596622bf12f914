using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Runs one kind of timed offer, one offer at a time. The <see cref="DiscountsManager"/> provides configuration, saved items and the date.
/// </summary>
/// <param name="currentKey">the saved item for the current offer</param>
/// <param name="indicatorKey">the key of the mark for a new offer; null for none</param>
public abstract class BaseDiscountService(string currentKey, string? indicatorKey = null)
{
    /// <summary>Raised when an offer has started, ended or been replaced.</summary>
    public event Action<BaseDiscountService> Changed = delegate { };

    public abstract Discount.ServiceType ServiceType { get; }

    /// <summary>The current offer; null between offers.</summary>
    public DiscountSaving? Current { get; protected set; }

    public Product? CurrentProduct => Current == null ? null : ProductsManager.Instance.GetProduct(Current.Element.ProductId);

    protected abstract TimeSpan GetDuration(DiscountSaving offer);

    /// <summary>
    /// Returns the end of the current offer; null between offers. Also corrects the saved end if the clock was set back.
    /// </summary>
    public DateTime? CorrectEnd(DateTime now)
    {
        if (Current == null)
            return null;

        // Setting the clock back must not prolong the offer.
        var storedEnd = Current.ExpectedEnd;
        var end = StoredDate.CorrectDistantEnd(ref storedEnd, GetDuration(Current), now);
        Current.ExpectedEnd = storedEnd;
        return end;
    }

    /// <summary>Ends the current offer and starts the next one when they are due.</summary>
    public void Process(Discount.ProcessReasons reason, DateTime now)
    {
        var before = Current;
        OnProcess(reason, now);
        if (!ReferenceEquals(Current, before))
            RaiseChanged();
    }

    /// <summary>Sets <see cref="Current"/> if an offer has to end or to start now.</summary>
    protected abstract void OnProcess(Discount.ProcessReasons reason, DateTime now);

    protected void RaiseChanged()
    {
        // An offer that has ended isn't new, whether the player saw it or not.
        if (indicatorKey != null)
            NewIndicatorsManager.Instance.ChangeState(indicatorKey, Current != null);

        Log.SafeInvoke(Changed, this);
    }

    public virtual void ConfigClear() { }

    public virtual void ConfigLoad(ConfigValues table) { }

    public virtual void OnSave(ISaver saver)
    {
        if (Current != null)
            saver.SaveItem(currentKey, Current.CreateJObject());
    }

    public virtual void OnLoad(ILoader loader) =>
        Current = DiscountSaving.Load(loader.LoadItem(currentKey, (JsonObject?)null), GetType().Name);

    /// <summary>Returns the product that this field names. Reports a fault if it doesn't exist.</summary>
    protected static Product? ReadProduct(ConfigValues row, string field) =>
        row.GetParsed(field, text => ProductsManager.Instance.GetProduct(ProductId.Parse(text)), kind: "product");
}
