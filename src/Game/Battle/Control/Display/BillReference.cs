namespace Skelmoor;

/// <summary>
/// Marks a place outside the bus where the driver is, who is also the gunner in its roof. While there is one, the roof hatch stays shut.
/// </summary>
public sealed class BillReference : Component
{
    /// <summary>Cached, because the battle may be gone before the figure is.</summary>
    readonly BillReferenceManager manager = GameController.Instance.BillReferenceManager;

    protected override void OnEnable() => manager.RegisterNewBill(this);

    protected override void OnDisable() => manager.UnregisterBill(this);
}

/// <summary>Tracks whether the driver is out on the road, so that she doesn't also appear in the roof hatch.</summary>
public sealed class BillReferenceManager
{
    readonly List<BillReference> references = [];

    public bool IsBillActive => references.Count > 0;

    /// <summary>The driver's position; if there are several references, that of the oldest.</summary>
    public Vector3 LastBillPosition
    {
        get
        {
            if (IsBillActive)
                return references[0].Object.WorldPosition;

            Log.Warning("Empty list");
            return Vector3.Zero;
        }
    }

    public void RegisterNewBill(BillReference reference) => references.Add(reference);

    public void UnregisterBill(BillReference reference)
    {
        if (!references.Remove(reference))
            Log.Warning("BillReference not found in list: " + reference);
    }
}
