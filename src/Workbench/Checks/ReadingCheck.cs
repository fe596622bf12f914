/*
 * Collects by reflection the texts that are shown for a limited number of seconds, looks each up
 * in the given languages and reports those with more letters than can be read in that time.
 */
using System.Reflection;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Finds texts that disappear before players can have read them. Needs the game's configuration.</summary>
static class ReadingCheck
{
    const string TextsProperty = "TimedTexts";

    /// <summary>
    /// A type takes part only through a public static property of exactly this name. GetValue
    /// yields null for the others, which OfType drops.
    /// </summary>
    static IEnumerable<TimedText> AllTexts => typeof(TimedText).Assembly.GetTypes()
        .Select(type => type.GetProperty(TextsProperty, BindingFlags.Public | BindingFlags.Static)?.GetValue(null))
        .OfType<IEnumerable<TimedText>>().SelectMany(it => it);

    public static void Run(Translations translations, params string[] codes)
    {
        foreach (var (key, seconds) in AllTexts)
        {
            foreach (string code in codes)
            {
                string text = translations.Find(code, key) ?? "";
                int excess = ReadingTime.CountExcessLetters(text, seconds);
                if (excess > 0)
                    translations.Report(code, key, $"disappears before it can be read, because it has about {excess} letters too many");
            }
        }
    }
}
