namespace Skelmoor.Debugging;

/// <summary>How one type fights in the gallery's crowd: enough to look alive, far simpler than a real battle.</summary>
/// <param name="Range">0 for those who fight with their hands</param>
/// <param name="Magazine">shots between two reloads</param>
/// <param name="RisesAs">what gets up where one of the living fell</param>
sealed record BrawlerKind(
    string Type, float Health, float Damage, float Speed, float Range = 0, int Magazine = 0, string? RisesAs = null)
{
    public bool IsLiving => RisesAs != null;

    public static readonly BrawlerKind[] Living =
    [
        new("h_naked", 75, 11, 7, RisesAs: "z_naked"),
        new("h_farmer", 70, 26, 6, 90, 2, "z_puke"),
        new("h_cop", 65, 12, 7, 140, 6, "z_cop"),
        new("h_builder", 110, 24, 6, RisesAs: "z_builder"),
        new("h_carlos", 85, 13, 7, RisesAs: "z_naked"),
        new("h_jailer", 120, 17, 6, RisesAs: "z_puke"),
        new("h_judi", 65, 10, 8, 120, 8, "z_girl"),
        new("h_medic", 80, 12, 7, 130, 6, "z_girl"),
    ];

    public static readonly BrawlerKind[] Sodden =
    [
        new("z_naked", 55, 8, 4),
        new("z_nakedRun", 38, 8, 8),
        new("z_puke", 80, 10, 4),
        new("z_cop", 100, 12, 4),
        new("z_boomer", 190, 14, 3),
        new("z_dog", 32, 7, 10),
        new("z_girl", 52, 8, 6),
        new("z_skeleton", 36, 7, 5),
        new("z_builder", 105, 15, 3),
    ];

    public static BrawlerKind Of(string type) => Array.Find(Sodden, kind => kind.Type == type) ?? Sodden[0];
}
