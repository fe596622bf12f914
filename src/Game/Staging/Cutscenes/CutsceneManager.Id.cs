namespace Skelmoor;

public sealed partial class CutsceneManager
{
    /// <summary>Names a cutscene, or none.</summary>
    public readonly record struct CutsceneId(string? Name)
    {
        public bool Empty => string.IsNullOrEmpty(Name);

        public override string ToString() => Name ?? "";
    }
}
