using System.Reflection;

namespace Skelmoor;

/// <summary>
/// The settings of one weekly event, from the keys that begin with its name, such as "weeklyEvent_wallMart_". Events with more settings
/// have a subclass that is found by name, such as WallMartReader.
/// </summary>
public class EventReader(ConfigValues values)
{
    /// <summary>The total score at which the player gets the event's box.</summary>
    public int PersonalScoreForLootBox { get; } = values.GetInt("personalScoreForLootBox", min: 1, max: 10_000);

    /// <summary>Returns a reader for each event, by its type.</summary>
    public static Dictionary<EventTypes, SingleValuesReader<EventReader>> CreateAll()
    {
        var classes = GameTypes.GetDerivedTypes<EventReader>().ToDictionary(it => it.Name);
        return EventKind.All.ToDictionary(kind => kind.Type, kind => CreateReader($"{kind.Type}"));

        SingleValuesReader<EventReader> CreateReader(string name)
        {
            string prefix = $"weeklyEvent_{char.ToLowerInvariant(name[0])}{name[1..]}_";
            var constructor = classes.GetValueOrDefault(name + "Reader", typeof(EventReader)).GetConstructors()[0];
            return new(prefix, values =>
                (EventReader)constructor.Invoke(BindingFlags.DoNotWrapExceptions, binder: null, [values], culture: null));
        }
    }
}
