namespace Skelmoor;

/// <summary>The synergies of one side: those with enough members of their set in the deck.</summary>
public sealed class BattleSynergyManager : IDisposable
{
    readonly List<Synergy> synergies = [];

    public event Action ActiveSynergiesChanged = delegate { };

    public IReadOnlyList<SkinnedCreature> Deck { get; private set; } = [];

    public IReadOnlyList<Synergy> Synergies => synergies;

    /// <summary>Starts the synergies of this deck, and ends those of the previous one.</summary>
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

    /// <summary>Whether the synergy only spawns units, in a mode where none may join during a wave.</summary>
    static bool IsUseless(Synergy synergy)
    {
        if (!GameController.Instance.BattleMode.IsWaveByWaveGameplay)
            return false;

        return synergy is SynergyWithTrigger triggered && triggered.TriggerActions.All(action => action.IsSpawnAction);
    }

    public static bool IsUnitFromSet(UnitSet unitSet, ICommonBehaviour entity)
    {
        // Something that was never initialised has no options, and belongs to no set.
        if (entity.SpawnInfo?.Options is not { } options)
            return false;

        return UnitSetManager.Instance.IsUnitFromSet(unitSet, new SkinnedCreature(options.RealType, options.Skin));
    }

    /// <summary>Ends all synergies. A new deck may start others afterwards.</summary>
    public void Dispose()
    {
        foreach (var synergy in synergies)
            synergy.End();

        synergies.Clear();
    }
}
