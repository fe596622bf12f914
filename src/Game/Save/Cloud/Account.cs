namespace Skelmoor;

/// <summary>A player's identity and the dataset that stores his progress.</summary>
public sealed class Account
{
    Account(MyDataset dataset) => Dataset = dataset;

    public MyDataset Dataset { get; }

    /// <summary>The player's id in the cloud; empty until he has signed in.</summary>
    public string IdentityIdOrEmpty => Dataset.IdentityIdOrEmpty;
    public string IdentityIdNonEmpty => Dataset.IdentityIdNonEmpty;

    public static Account FromDataset(MyDataset dataset) => new(dataset);
}
