namespace Skelmoor;

public sealed partial class CutsceneManager
{
    /// <summary>The name of a cutscene; may be empty.</summary>
    public readonly record struct CutsceneId(string? Name)
    {
        public bool Empty => string.IsNullOrEmpty(Name);

        public override string ToString() => Name ?? "";
    }
}
