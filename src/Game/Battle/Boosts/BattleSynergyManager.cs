namespace Skelmoor;

/// <summary>What the people of one side do for each other when the right ones travel together.</summary>
public sealed class BattleSynergyManager : IDisposable
{
    public IReadOnlyList<SkinnedCreature> Deck { get; private set; } = [];

    public void SetDeck(TeamContent teamContent, IEnumerable<SkinnedCreature> deck) => Deck = [.. deck];

    public void Dispose() { }
}
