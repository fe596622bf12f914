namespace Skelmoor;

/// <summary>Chooses tips for screens at random, and hints for a battle's result in turn.</summary>
public sealed class TipsManager() : CommonReader("tip_")
{
    /// <param name="AfterMissionId">the mission that introduces the subject of the tip; 0 if it is known from the start</param>
    /// <param name="Subject">
    /// a creature or one of <see cref="missionFeatures"/> that the mission must have, or one of <see cref="playerConditions"/>; empty if the
    /// tip always applies
    /// </param>
    /// <param name="Card">what the player's deck must have; None for any deck</param>
    public sealed record TipInfo(
        int Id, int Level, int Weight, string Context, int AfterMissionId = 0, string Subject = "", CreatureType Card = CreatureType.None)
    {
        public bool AppliesTo(MissionInfo? mission)
        {
            if (Subject == "")
                return true;
            if (playerConditions.TryGetValue(Subject, out var isMet))
                return isMet();
            if (missionFeatures.TryGetValue(Subject, out var has))
                return has(mission);

            return mission != null && MissionEnemies.From(mission).Kinds.Contains(EnumUtils.Parse<CreatureType>(Subject));
        }

        /// <summary>Whether the tip applies to every mission or to none, depending on what the player has.</summary>
        public bool IsAboutPlayer => playerConditions.ContainsKey(Subject);

        public bool IsCardInDeck => Card == CreatureType.None || UnitsManager.Instance.UnitsSelectedForBattle.Contains(Card);

        /// <summary>Whether the player has attempted the mission that introduces the subject of the tip.</summary>
        public bool IsSubjectIntroduced =>
            AfterMissionId == 0 || MissionsStorage.Instance.GetMissionData(AfterMissionId) is { Attempts: > 0 };
    }

    /// <summary>The screen before a battle.</summary>
    public const string EntryContext = "entry";

    /// <summary>The screen before a battle with a van, until the player has opened a van.</summary>
    public const string VanContext = "van";

    const string MissionContextPrefix = "mission";

    /// <summary>What a mission can have that tips refer to. The last four also work for screens without a mission.</summary>
    static readonly Dictionary<string, Predicate<MissionInfo?>> missionFeatures = new()
    {
        ["rain"] = it => it?.WeatherType == MissionInfo.WeatherTypes.Rain,
        ["bandits"] = it => it?.MainWaveHasBandits == true,
        ["noise"] = it => it is { NoiseDeck: not "" },
        ["fire"] = it => it != null && DefeatAdvice.IsFireDangerous(UnitsManager.Instance.UnitsSelectedForBattle),
        ["barricade"] = it => it is not ({ IsCephalopodaMission: true } or { HasBanditTruck: true }),
        ["bullets"] = it => it == null || DefeatAdvice.AreBulletsEffective(it),
        ["blows"] = it => it == null || DefeatAdvice.AreBlowsEffective(it),
        ["whole"] = it => it is not { IsMissionWithGuaranteedBusDamage: true },
    };

    /// <summary>The other conditions that tips can refer to. They are the same in every mission.</summary>
    static readonly Dictionary<string, Func<bool>> playerConditions = new()
    {
        ["levels"] = () => BusManager.Instance is { MaxLevelReached: false, UpgradeAvailableByRank: true },
        ["seller"] = () => SellerManager.Instance.IsSellerUnlocked,
        ["rising"] = () => !SynergyManager.Instance.PreventsRising(UnitsManager.Instance.SkinnedUnitsSelectedForBattle),
    };

    readonly List<TipInfo> allTips = [];

    public static TipsManager Instance { get; } = new();

    public IReadOnlyList<TipInfo> AllTips => allTips;

    /// <summary>Whether the player has left tips switched on.</summary>
    public static bool IsLinkHintsAvailable => Settings.Instance.LocalSave.IsTipsEnabled;

    /// <summary>The last hint shown. It isn't saved.</summary>
    public LinkHint.HintType LastDefeatLinkHint { get; private set; } = LinkHint.HintType.none;

    public override void ClearLoadedItems() => allTips.Clear();

    public override bool LoadItem(string unparsedKey, object? value)
    {
        if (value is not ConfigValues row)
            return false;

        int id = ContentNumber.ParseInt(unparsedKey.Split('_')[1]);
        string kind = $"a creature, or {string.Join(", ", missionFeatures.Keys.Concat(playerConditions.Keys))}";
        allTips.Add(new TipInfo(
            id,
            row.GetInt("level"),
            Weight: row.GetInt("probability", min: 1),
            row.GetString("context"),
            AfterMissionId: row.GetInt("after", defaultValue: 0, min: 0),
            Subject: row.GetParsed("about", ParseSubject, defaultValue: "", kind),
            Card: row.GetParsed("card", EnumUtils.Parse<CreatureType>, defaultValue: nameof(CreatureType.None))));

        return true;
    }

    static string ParseSubject(string text)
    {
        bool isCondition = missionFeatures.ContainsKey(text) || playerConditions.ContainsKey(text);
        return text == "" || isCondition ? text : $"{EnumUtils.Parse<CreatureType>(text)}";
    }

    /// <summary>Returns the context of the mission's window, or the van's context while vans are new to the player.</summary>
    public static string GetEntryContext(MissionInfo mission)
    {
        bool hasVan = mission.ExtraCarInfo.Name == nameof(Van);
        bool isVanNew = hasVan && MissionsStorage.Instance.AllMissionsData.All(it => it.OpenedCars.Count == 0);
        return isVanNew ? VanContext : GetContext(mission);
    }

    /// <summary>Returns the context of tips specific to this mission.</summary>
    public static string GetContext(MissionInfo mission) => $"{MissionContextPrefix}{mission.Id}";

    /// <summary>Returns the key of a tip's text; null if tips are turned off, or there is none for this context.</summary>
    /// <param name="mission">null if the screen has no mission</param>
    public string? GetTipId(string context, MissionInfo? mission = null)
    {
        var tips = allTips.FindAll(tip =>
            tip.Context == context && tip.IsSubjectIntroduced && tip.IsCardInDeck && tip.AppliesTo(mission));
        if (!IsLinkHintsAvailable || tips.Count == 0)
            return null;

        return "tip." + DropManager.GenerateDrop(tips.Count, i => tips[i], i => tips[i].Weight)!.Id;
    }

    /// <summary>
    /// Returns the first urgent hint that applies, or else the next one in turn, which is marked as shown; null if none applies.
    /// </summary>
    public LinkHint.HintTypeData? GetNextLinkHint(LinkHint.HintCategory category)
    {
        if (!IsLinkHintsAvailable)
            return null;
        if (LinkHint.UrgentHints.FirstOrDefault(Applies) is { } urgentHint)
            return urgentHint;

        var all = LinkHint.HintTypesData;
        int next = Array.FindIndex(all, it => it.HintDataType == LastDefeatLinkHint) + 1;
        var hint = all[next..].Concat(all[..next]).FirstOrDefault(Applies);
        LastDefeatLinkHint = hint?.HintDataType ?? LastDefeatLinkHint;

        return hint;

        bool Applies(LinkHint.HintTypeData it) => it.HintDataCategory == category && it.IsAvailableToShow();
    }
}
