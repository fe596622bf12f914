namespace Skelmoor;

/// <summary>What the people of one side do for each other when the right ones travel together.</summary>
public sealed class BattleSynergyManager : IDisposable
{
    readonly List<Synergy> synergies = [];

    public event Action ActiveSynergiesChanged = delegate { };

    public IReadOnlyList<SkinnedCreature> Deck { get; private set; } = [];

    /// <summary>The synergies for which the deck has enough members.</summary>
    public IReadOnlyList<Synergy> Synergies => synergies;

    /// <summary>Each side gets synergies of its own. Those of an earlier deck end.</summary>
    public void SetDeck(TeamContent teamContent, IEnumerable<SkinnedCreature> deck)
    {
        Dispose();
        Deck = [.. deck];
        foreach (var config in SynergyManager.Instance.Configs)
        {
            var synergy = config.CreateSynergyInstance();
            if (synergy.DeckMinimum.Check(Deck) && !IsUseless(synergy))
                synergies.Add(synergy);
        }
        foreach (var synergy in synergies)
            synergy.Begin(teamContent);
        ActiveSynergiesChanged();
    }

    /// <summary>Where the team is placed before each wave, no unit may join in between.</summary>
    static bool IsUseless(Synergy synergy) => GameController.Instance.BattleMode.IsWaveByWaveGameplay
        && synergy is SynergyWithTrigger triggered && triggered.TriggerActions.All(static action => action.IsSpawnAction);

    public static bool IsUnitFromSet(UnitSet unitSet, ICommonBehaviour entity) =>
        entity.SpawnInfo is { Options: { } options }
        && UnitSetManager.Instance.IsUnitFromSet(unitSet, new SkinnedCreature(options.RealType, options.Skin));

    public void Dispose()
    {
        foreach (var synergy in synergies)
            synergy.End();
        synergies.Clear();
    }
}
