/*
 * Identifies cutscenes by name, so equal names share one dictionary entry.
 */
namespace Skelmoor;

public sealed partial class CutsceneManager
{
    public readonly record struct CutsceneId(string? Name)
    {
        public bool Empty => string.IsNullOrEmpty(Name);

        /// <summary>
        /// A null name becomes "", because a null key would throw in CutsceneScript.Find.
        /// </summary>
        public override string ToString() => Name ?? "";
    }
}
