/*
 * Builds a scene with a backdrop, a UI canvas and a menu manager, on which windows can be stacked
 * by hand. Build fills the screens field and opens the lower window; the choices in Rows then
 * present further windows through that field, with different options for hiding what is already
 * open. The nested windows build their own content, and two of them also reach a manager through
 * static members.
 */
namespace Skelmoor.Debugging;

/// <summary>Windows over other windows and the blurred road, and temporary messages.</summary>
sealed class ScreensPage : GalleryPage
{
    /// <summary>
    /// Set in Build. The choices in Rows read it when they are clicked, so the list itself may be
    /// created earlier, but no choice may run before Build.
    /// </summary>
    MenuManager screens = null!;

    public static IEnumerable<NamedPage> Pages => [new("screens", () => new ScreensPage())];

    public override double ScreenshotDelaySeconds => 1.2;

    public override void Build()
    {
        new SceneObject("backdrop", Root).Add(new BackgroundManager { Camera = Camera }).InitCutscene();

        var canvas = new SceneObject("canvas", Root) { Layer = SceneLayers.UI };
        // The shift turns the layer's number into a mask with a single bit, so this camera draws
        // just the layer that the canvas is on.
        var uiCamera = Root.Add(new Camera { Background = null, Layers = 1 << SceneLayers.UI, Order = SceneLayers.UI });
        canvas.Add(new Canvas { Camera = uiCamera });
        canvas.Add<CanvasHUDScaler>();
        screens = canvas.AddStretched("screens").Object.Add(new MenuManager { Cameras = [Camera, uiCamera] });
        // Has to be in place before the upper window or the Message choice is used, because both
        // show their text through static methods.
        WarningMessageManager.Add(canvas);

        // The picture behind the window is captured now.
        ShowRoad();
        screens.Present<LowerWindow>();
    }

    public override void UpdateLayout() => ShowRoad();

    /// <summary>
    /// Covering hides all open menus and Wide hides the top one, while Lower and Upper pass no
    /// options, which allows the ways of stacking to be compared.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Lower", () => screens.Present<LowerWindow>()),
            new Choice("Upper", () => screens.Present<UpperWindow>()),
            new Choice("Covering", () => screens.Present<CoveringWindow>(options: MenuManager.PresentMenuOptions.HideAllMenus)),
            new Choice("Wide", () => screens.Present<WideWindow>(options: MenuManager.PresentMenuOptions.HideTopMenu)),
            new Choice("Message", () => WarningMessageManager.ShowMessageNotEnoughResource(InGameCurrencies.Coins)),
        ],
    ];

    sealed class LowerWindow : WindowMenu
    {
        protected override void Build(SceneObject content)
        {
            var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 400, 220);
            window.AddTitle("WINDOW SEAT");
            ButtonClose = window.AddCloseButton();
            // A nested class has no reference to the page, so the window goes through the static
            // instance instead of the screens field.
            window.AddGreenButton("ONE MORE", TextAnchor.LowerCenter, 0, 14, 164, 48).Clicked = () =>
                MenuManager.Instance.Present<UpperWindow>();
        }
    }

    sealed class CoveringWindow : WindowMenu
    {
        protected override void Build(SceneObject content)
        {
            AddCover();
            var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 260, 130);
            window.AddTitle("NIGHT BUS");
            ButtonClose = window.AddCloseButton();
        }
    }

    sealed class WideWindow : WideMenu
    {
        protected override void Build(SceneObject content)
        {
            var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 600, 200);
            window.AddTitle("BACK SEAT");
            // The back button takes the role of the close button by being assigned to the same
            // property.
            ButtonClose = window.AddBackButton(TextAnchor.LowerLeft, 14, 16);
        }
    }

    sealed class UpperWindow : WindowMenu
    {
        protected override void Build(SceneObject content)
        {
            var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 260, 130);
            window.AddTitle("AISLE SEAT");
            window.AddSentence("A tap beside the window closes it.", TextAnchor.MiddleCenter, 0, 0);
            // This window has no close button; the tap outside it raises the closing event
            // instead.
            FullscreenCloseButtonClicked = RaiseMenuClosed;
        }

        public override void Show()
        {
            base.Show();
            // Runs at every Show, so the message appears again if the window is shown again.
            WarningMessageManager.ShowMessage("Mind the gap");
        }
    }
}
