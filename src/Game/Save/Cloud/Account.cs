namespace Skelmoor;

/// <summary>An identity under which the player's progress is kept.</summary>
public sealed class Account
{
    Account(MyDataset dataset) => Dataset = dataset;

    public MyDataset Dataset { get; }

    /// <summary>The player's id in the cloud; empty as long as he hasn't signed in.</summary>
    public string IdentityIdOrEmpty => Dataset.IdentityIdOrEmpty;
    public string IdentityIdNonEmpty => Dataset.IdentityIdNonEmpty;

    public static Account FromDataset(MyDataset dataset) => new(dataset);
}
