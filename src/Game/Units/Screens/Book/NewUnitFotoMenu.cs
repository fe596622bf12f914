namespace Skelmoor;

/// <summary>The photo of a newly met enemy, with its name and a short description.</summary>
public sealed class NewUnitFotoMenu : WindowMenu
{
    const float Width = 420, Height = 176, TextWidth = 208;

    SceneObject page = null!;
    GreenButton buttonOk = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        page = window.AddStretched("page").Object;
        window.AddBanner(Texts.GetUpper("gui.menu.newUnitFoto.title"), TextAnchor.UpperRight, -20, 15, size: 20, TextWidth);
        buttonOk = window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerRight, -42, -14, 164, 48);
        buttonOk.Clicked = RaiseMenuClosed;
    }

    /// <param name="variant">the variant of the enemy's appearance</param>
    public void Init(CreatureType unit, int variant = 0)
    {
        bool isBoss = UnitsManager.IsBoss(unit);
        ZombiepediaManager.Instance.MarkUnitAsVisited(unit);
        page.DestroyChildren();

        if (isBoss)
            page.AddPhoto(unit, TextAnchor.MiddleLeft, 60, 4, new Vector2(250, 210), angle: 1.7f, variant: variant);
        else
            page.AddPhoto(unit, TextAnchor.MiddleLeft, 88, 4, new Vector2(180, 170), angle: -5, variant: variant);

        string name = Texts.Get("zombiepedia.unit.name." + unit);
        page.AddCaption(name, TextAnchor.UpperCenter, (Width - TextWidth) / 2 - 20, -38, TextWidth, size: 24, TextColorPalette.Title);
        page.AddPaper(TextAnchor.UpperRight, -20, -58, TextWidth, 74)
            .AddSentence(Texts.Get("zombiepedia.unit.descr." + unit),
                TextAnchor.MiddleCenter, 0, 1, TextWidth - 20, TextColorPalette.OnPaper);
    }

    public override void Focus() => EventSystem.Select(buttonOk.Object);
}
