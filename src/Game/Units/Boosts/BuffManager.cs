using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The buffs for battles: what each does, and how many the player has.</summary>
public sealed partial class BuffManager : CommonReader, IPlayerProgress
{
    public enum OptionType
    {
        /// <summary>The buff's strength. Its unit depends on the type.</summary>
        Value,

        /// <summary>Duration in seconds; 0 lasts until the battle ends.</summary>
        InGameDuration,
    }

    /// <summary>The range of each buff's value: a share, seconds, and percent.</summary>
    static readonly Dictionary<Type, (float Min, float Max)> ranges = new()
    {
        [Type.EnhancedTeam] = (0.01f, 3),
        [Type.ImprovedGenerator] = (0.1f, 60),
        [Type.EnergyDrink] = (-100, -1),
    };

    const string CountsKey = "BuffManager.JBuffCounts";

    readonly Dictionary<Type, (float Value, float Duration)> buffInfos = [];
    readonly OrderedDictionary<Type, int> buffStorage = [];
    readonly DeferredEvent storageChangedEvent;

    public static BuffManager Instance { get; } = new();

    public event Action BuffStorageChanged = delegate { };

    public static IEnumerable<Type> All { get; } = [Type.EnhancedTeam, Type.ImprovedGenerator, Type.EnergyDrink];

    /// <summary>Whether the player has unlocked buffs on the stars road.</summary>
    public bool IsFeatureAvailable => !FeaturesLocker.Instance.IsLocked("Feature.Buffs");

    public int TotalBuffCount => buffStorage.Values.Sum();

    public BuffManager() : base("buff_") => storageChangedEvent = new DeferredEvent(() => BuffStorageChanged());

    public void Init() => storageChangedEvent.ReleaseOnSceneChange();

    public override void ClearLoadedItems() => buffInfos.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var type in All)
        {
            if (GetValues(dict, ItemPrefix + type, warn: false) is { } row)
            {
                var (min, max) = ranges[type];
                buffInfos[type] = (row.GetFloat(nameof(OptionType.Value), min: min, max: max),
                    row.GetFloat(nameof(OptionType.InGameDuration), min: 1, max: 600));
            }
            else
                dict.ReportFault(ItemPrefix + type, "BuffManager, missing buff " + type);
        }

        return true;
    }

    /// <summary>Returns a buff's strength or duration.</summary>
    public float GetOptionValue(Type type, OptionType option) =>
        option == OptionType.Value ? buffInfos[type].Value : buffInfos[type].Duration;

    public int GetBuffCount(Type type) => buffStorage.GetValueOrDefault(type);

    /// <param name="count">negative to remove some</param>
    public void AddBuffToStorage(Type type, int count)
    {
        if (type is <= Type.None or >= Type.Count)
            throw new ArgumentException("Invalid type of buff to add to storage: " + type);

        int current = GetBuffCount(type);
        if (current + count < 0)
            throw new InvalidOperationException($"AddBuffToStorage: {current} + {count}");

        buffStorage[type] = current + count;
        storageChangedEvent.RaiseOrHold();
    }

    /// <summary>Holds the event back while the icons of new buffs fly.</summary>
    public void SuspendEventItemAdded() => storageChangedEvent.Hold();

    /// <summary>Raises <see cref="BuffStorageChanged"/> if it was delayed, and delays it no longer.</summary>
    public void ResumeEventItemAdded() => storageChangedEvent.Release();

    public static Type GetRandomBuffType(DropManager.RandomSeed seed) => (Type)DropManager.Instance.RandomInt(0, (int)Type.Count, seed);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var counts = new JsonObject();
        foreach (var (type, count) in buffStorage)
            counts[type.ToString()] = count;

        saverServer.SaveItem(CountsKey, counts);
    }

    public void CleanupBeforeOnLoad() => buffStorage.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        loaderServer.EnterSubtree(CountsKey);

        foreach (var type in All)
        {
            if (loaderServer.LoadItem(type.ToString(), out int count, 0))
                buffStorage[type] = Math.Max(0, count);
        }

        loaderServer.LeaveSubtree();
    }
}
