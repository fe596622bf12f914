using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Uses each text of the configuration as the game would sooner or later. What that throws or logs is a fault of the text.</summary>
static class TextCheck
{
    static readonly Dictionary<string, Action<ConfigText>> uses = new()
    {
        [TextKinds.Reward] = static it => UseReward(it.Text),
        [TextKinds.Wave] = static it => UseWave(it.Text),
        [TextKinds.GroundPicture] = UseGroundPicture,
        [TextKinds.MissionLoot] = static it => new BattleLoot.InBattleItemsPool().Init(it.Text),
        [TextKinds.UnitLoot] = static it => new BattleLoot.LootByUnit().Init(CreatureType.None, it.Text),
        [TextKinds.Missions] = static it => UseMissions(it.Text),
    };

    /// <summary>Adds to the report. All readers must have had the table.</summary>
    public static void Run(ConfigReport report)
    {
        foreach (var text in report.Texts.Where(static it => uses.ContainsKey(it.Kind)).ToList())
        {
            foreach (string complaint in ComplaintsOf(() => uses[text.Kind](text)))
                text.Row.Note(text.Name, complaint, isFatal: false);
        }
    }

    static List<string> ComplaintsOf(Action use)
    {
        var complaints = new List<string>();
        Log.Received += Note;
        try
        {
            use();
        }
        catch (Exception error)
        {
            complaints.Add(error.Message);
        }
        Log.Received -= Note;
        return complaints;

        void Note(LogType type, string text, Exception? error)
        {
            if (type != LogType.Log)
                complaints.Add(text);
        }
    }

    static void UseReward(string text)
    {
        var reward = QuestReward.Parse(text);
        foreach (string feature in reward.Features.Except(FeaturesLocker.Instance.Features.Keys))
            Log.Warning(feature + " has no row");
        foreach (var unit in reward.Units.Concat(reward.UnitSkins.Keys))
            NeedRow(unit);
        if (text.Contains(" -", StringComparison.Ordinal))
            Log.Warning($"\"{text}\" has an amount below zero");
    }

    static void UseWave(string text)
    {
        foreach (var card in Spawner.ParseDeckFromString(text).Distinct().Where(static it => it.Type == DeckItem.ItemType.Creature))
            NeedRow(card.CreatureType);
        foreach (string token in text.Split(' ').Where(static token => token.Contains('-')))
            Log.Warning(token + " has a number below zero");
    }

    static void NeedRow(CreatureType unit)
    {
        if (UnitsManager.Instance.GetCreature(unit) == null)
            Log.Warning($"{unit} has no row, or nobody can meet him");
    }

    static void UseGroundPicture(ConfigText it)
    {
        // without pictures the baker has failed, and has said why
        if (it.Text != "" && Assets.Sprites.Count > 0 && new SetBattleResourcesAsset(it.Row.Whole("set")).Find(it.Text) == null)
            Log.Warning($"there is no ground picture \"{it.Text}\"");
    }

    static void UseMissions(string text)
    {
        foreach (string id in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (MissionsStorage.Instance.GetMission(int.Parse(id, CultureInfo.InvariantCulture)) == null)
                Log.Warning("there is no mission " + id);
        }
    }
}
