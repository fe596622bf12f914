namespace Skelmoor.Debugging;

/// <summary>A button in the gallery's bar. It is lit while its choice is active.</summary>
sealed class ChoiceButton : Component, IFrameHandler
{
    public const float Height = 18;
    const float Padding = 7;

    /// <summary>null until the first update, which therefore always sets the picture.</summary>
    bool? isLit;

    public required Choice Choice { get; init; }
    public required GreenButton Button { get; init; }

    /// <summary>Adds a button in the lower left corner, from where the bar moves it.</summary>
    public static Rect Add(SceneObject bar, Choice choice)
    {
        var plate = bar.AddImage("ui/price-tag", TextAnchor.LowerLeft, 0, 0, Height, Height);
        var label = plate.Object.AddStretched("face").Object.AddSentence(choice.Label, TextAnchor.MiddleCenter, 0, 0);
        plate.Rect.SizeDelta = new Vector2(MathF.Max(Height, label.PreferredWidth + 2 * Padding), Height);

        var button = plate.Object.Add(new GreenButton { Text = label, Clicked = choice.Pick });
        // sets the picture now, and not in the next frame
        plate.Object.Add(new ChoiceButton { Choice = choice, Button = button }).OnFrame();
        return plate.Rect;
    }

    public void OnFrame()
    {
        bool isSelected = Choice.IsSelected?.Invoke() ?? false;
        if (isLit != isSelected)
            Light(isSelected);
    }

    void Light(bool isSelected)
    {
        isLit = isSelected;
        var face = Assets.GetSprite(isSelected ? "ui/bar-fill-star" : "ui/price-tag");
        Button.SetSprites(face, face);
        Button.Text.PaletteIndex = isSelected ? TextColorPalette.OnPaper : TextColorPalette.Sentence;
    }
}
