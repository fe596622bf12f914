namespace Skelmoor.Workbench;

/// <summary>The campaign's player at a mission that he has lost. He changes his deck as the defeat screen advises.</summary>
sealed class AdvisedPlayer(MissionInfo mission)
{
    readonly Dictionary<CreatureType, int> levels =
        CampaignHistory.Default.Arrivals[mission.Id].Owned.ToDictionary(it => it.Type, it => it.Level);

    readonly CreatureType[] usableCards = CampaignHistory.Default.GetUsableOwnedCards(mission);

    int GetLevel(CreatureType card) => levels.GetValueOrDefault(card);

    public MissionPlan CreatePlan(CreatureType[] cards) =>
        MissionPlan.ForMission(mission) with { Deck = cards, Cards = CampaignHistory.Default.Arrivals[mission.Id].Owned };

    public DefeatAdvice.Advice GetAdvice(IReadOnlyCollection<CreatureType> deck) =>
        DefeatAdvice.Choose(mission, deck, [.. usableCards.Except(deck)], aloneShare: 0, GetLevel);

    /// <summary>Returns the kind of damage whose people the advice asks for; null if it is about something else.</summary>
    public static DamageType? GetWantedDamage(DefeatAdvice.Advice advice) => advice switch
    {
        DefeatAdvice.Advice.Hands => DamageType.Melee,
        DefeatAdvice.Advice.Guns or DefeatAdvice.Advice.SecondGun or DefeatAdvice.Advice.MoreGuns => DamageType.Range,
        _ => null,
    };

    /// <summary>
    /// Brings the best people of the wanted kind, one by one, until the advice asks for something else. In a full deck they replace the
    /// weakest people of the other kind.
    /// </summary>
    public CreatureType[] FollowAdvice(CreatureType[] deck)
    {
        var wantedDamage = GetWantedDamage(GetAdvice(deck));
        List<CreatureType> changed = [.. deck];
        while (GetWantedDamage(GetAdvice(changed)) == wantedDamage)
        {
            var newcomer = usableCards.Except(changed).Where(it => IsOfKind(it, wantedDamage)).MaxBy(GetLevel);
            if (changed.Count == UnitsManager.MaxUnitsForBattle)
            {
                var others = changed.Where(it => UnitsManager.IsCollectableHumanPerson(it) && !IsOfKind(it, wantedDamage));
                changed.Remove(others.MinBy(GetLevel));
            }

            changed.Add(newcomer);
        }

        return [.. changed];
    }

    static bool IsOfKind(CreatureType card, DamageType? damage) =>
        UnitsManager.IsCollectableHumanPerson(card) && UnitsManager.IsShooter(card) == (damage == DamageType.Range);
}
