namespace Skelmoor;

/// <summary>A line that says how many stars are needed, or that the player can claim something on the stars road.</summary>
public sealed class NeededStarsInfo : Component
{
    SceneObject starsLine = null!, claimLabel = null!;
    TextV2 starsText = null!;

    public int StarsToUnlock
    {
        set => starsText.Text = $"{value}";
    }

    /// <summary>Whether to show the number because stars are missing.</summary>
    public bool NeedToShowStars
    {
        set
        {
            starsLine.Active = value;
            claimLabel.Active = !value;
        }
    }

    /// <summary>Adds the line in the middle of its parent.</summary>
    public static NeededStarsInfo Add(SceneObject parent, float width)
    {
        const float halfLineWidth = 22;
        var texts = LocalizationManager.Instance;
        string[] halves = texts.GetSplit("menu.CollectToUnlock");

        var root = parent.AddStretched("needed stars").Object;
        var line = root.AddRect("line", TextAnchor.MiddleCenter, 0, 0, 2 * halfLineWidth, 0).Object;
        // Each half of the sentence is anchored at the line's opposite edge, so it is moved by the line's whole width to end beside it.
        line.AddCaption(halves[0], TextAnchor.MiddleRight, -2 * halfLineWidth, 0, width / 2 - halfLineWidth, size: 10);
        line.AddCaption(halves[^1], TextAnchor.MiddleLeft, 2 * halfLineWidth, 0, width / 2 - halfLineWidth, size: 10);
        line.AddStar(isWon: true, TextAnchor.MiddleCenter, -12, 0.5f, scale: 0.42f);

        return root.Add(new NeededStarsInfo
        {
            starsLine = line,
            starsText = line.AddCaption("", TextAnchor.MiddleCenter, 8, 0, halfLineWidth, size: 15, Colors.CoinsPaletteIndex),
            claimLabel =
                root.AddCaption(texts.Get("menu.SetSelect.AvailableToClaim"), TextAnchor.MiddleCenter, 0, 0, width, size: 10).Object,
        });
    }
}
