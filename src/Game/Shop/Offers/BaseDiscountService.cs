using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Runs one kind of timed offer, one offer at a time. The <see cref="DiscountsManager"/> hands it its rows, its saved items and the date.
/// </summary>
/// <param name="currentItem">under which the running offer is saved</param>
/// <param name="newsKey">of the mark that points the player to a new offer; null if there is no such mark</param>
public abstract class BaseDiscountService(string currentItem, string? newsKey = null)
{
    /// <summary>Raised when an offer has begun, ended or taken another's place.</summary>
    public event Action<BaseDiscountService> Changed = delegate { };

    public abstract Discount.ServiceType ServiceType { get; }

    /// <summary>The offer that runs; null between two.</summary>
    public DiscountSaving? Current { get; protected set; }

    public Product? CurrentProduct => Current == null ? null : ProductsManager.Instance.GetProduct(Current.Element.ProductId);

    protected abstract TimeSpan GetDuration(DiscountSaving offer);

    /// <summary>Returns when the running offer ends; null between two.</summary>
    public DateTime? FindEnd(DateTime now)
    {
        if (Current == null)
            return null;
        var stored = Current.ExpectedEnd;
        var end = StoredDate.End(ref stored, GetDuration(Current), now);
        Current.ExpectedEnd = stored;
        return end;
    }

    /// <summary>Ends the running offer and begins the next, if it is time for that.</summary>
    public void Process(Discount.ProcessReasons reason, DateTime now)
    {
        var before = Current;
        OnProcess(reason, now);
        if (!ReferenceEquals(Current, before))
            RaiseChanged();
    }

    protected abstract void OnProcess(Discount.ProcessReasons reason, DateTime now);

    protected void RaiseChanged()
    {
        // An offer that has ended is no news, whether the player saw it or not.
        if (newsKey != null)
            NewIndicatorsManager.Instance.ChangeState(newsKey, Current != null);
        Log.Guard(Changed, this);
    }

    public virtual void ConfigClear() { }

    public virtual void ConfigLoad(ConfigValues table) { }

    public virtual void OnSave(ISaver saver)
    {
        if (Current != null)
            saver.SaveItem(currentItem, Current.CreateJObject());
    }

    public virtual void OnLoad(ILoader loader) => Current = DiscountSaving.Load(loader.LoadItem(currentItem, (JsonObject?)null));

    /// <summary>Reads a product's id, and reports one that the catalogue lacks.</summary>
    protected static Product? ReadProduct(ConfigValues row, string field) =>
        row.Parsed(field, static text => ProductsManager.Instance.GetProduct(ProductId.Parse(text)), kind: "product");
}
