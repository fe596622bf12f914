namespace Skelmoor;

/// <summary>An identity under which the player's progress is kept.</summary>
public sealed class Account
{
    Account(MyDataset dataset) => Dataset = dataset;

    public MyDataset Dataset { get; }

    /// <summary>Empty as long as the player hasn't signed in to the cloud.</summary>
    public string IdentityIdOrEmpty => Dataset.IdentityIdOrEmpty;
    public string IdentityIdNonEmpty => Dataset.IdentityIdNonEmpty;

    public static Account FromDataset(MyDataset dataset) => new(dataset);
}
