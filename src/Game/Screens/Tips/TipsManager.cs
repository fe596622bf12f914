namespace Skelmoor;

/// <summary>Chooses advice: a tip for a screen, by lot, and the hint that a battle's result offers next, in turn.</summary>
public sealed class TipsManager() : CommonReader("tip_")
{
    /// <param name="After">the mission in which the player first meets what it speaks of; 0 for what everybody knows</param>
    public sealed record TipInfo(int Id, int Level, int Weight, string Context, int After = 0)
    {
        public bool IsUnderstood => After == 0 || MissionsStorage.Instance.FindMissionData(After) is { Attempts: > 0 };
    }

    /// <summary>The screen before a battle.</summary>
    public const string EntryContext = "entry";

    const string MissionContext = "mission";

    readonly List<TipInfo> allTips = [];

    public static TipsManager Instance { get; } = new();

    public IReadOnlyList<TipInfo> AllTips => allTips;

    public static bool IsLinkHintsAvailable => Settings.Instance.LocalSave.IsTipsEnabled;

    /// <summary>Every start of the program begins the round anew.</summary>
    public LinkHint.HintType LastDefeatLinkHint { get; private set; } = LinkHint.HintType.upgradeUnits;

    public override void ClearLoadedItems() => allTips.Clear();

    public override bool LoadItem(string unparsedKey, object? value)
    {
        if (value is not ConfigValues row)
            return false;
        int id = ContentNumber.Whole(unparsedKey.Split('_')[1]);
        allTips.Add(
            new TipInfo(id, row.Whole("level"), row.Whole("probability", min: 1), row.Text("context"), row.Whole("after", 0, min: 0)));
        return true;
    }

    /// <summary>The screen before a battle that asks for people of its own.</summary>
    public static string ContextOf(MissionInfo mission) => $"{MissionContext}{mission.Id}";

    /// <summary>The key of a text; none if the player wants no tips, or there is none for this place.</summary>
    public string? GetTipId(string context)
    {
        var tips = allTips.FindAll(tip => tip.Context == context && tip.IsUnderstood);
        if (!IsLinkHintsAvailable || tips.Count == 0)
            return null;
        return "tip." + DropManager.GenerateDrop(tips.Count, i => tips[i], i => tips[i].Weight)!.Id;
    }

    /// <summary>What comes before all else, or the first after the last one shown that fits; none if none does.</summary>
    public LinkHint.HintTypeData? GetNextLinkHint(LinkHint.HintCategory category)
    {
        if (!IsLinkHintsAvailable)
            return null;
        if (LinkHint.First.HintDataCategory == category && LinkHint.First.IsAvailableToShow())
            return LinkHint.First;
        var all = LinkHint.HintTypesData;
        int next = Array.FindIndex(all, it => it.HintDataType == LastDefeatLinkHint) + 1;
        var hint = all[next..].Concat(all[..next]).FirstOrDefault(it => it.HintDataCategory == category && it.IsAvailableToShow());
        LastDefeatLinkHint = hint?.HintDataType ?? LastDefeatLinkHint;
        return hint;
    }
}
