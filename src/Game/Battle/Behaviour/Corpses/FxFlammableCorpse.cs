using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A corpse that caught fire before a unit rose from it. It chars, leaps up once more, and crumbles to ashes.</summary>
public sealed class FxFlammableCorpse : Component
{
    public const float BurnTime = 2, FadeTime = 2;

    const float CrumbleSeconds = 0.3f;

    static readonly int hashBurn = ClipData.Hash("Burn");

    /// <summary>Burns the picture of a corpse that is about to be destroyed.</summary>
    public void Init(FxCreatureCorpse corpse)
    {
        CorpseManager.SpawnDecal(CorpseManager.Decal.Death, corpse.SpawnInfo, corpse.Middle, corpse.DirectionX);
        FireManager.ShowFlamesOnCorpse(corpse.Middle, BurnTime);
        this.RunRoutineOnSceneObject(CoBurn(corpse.MoveFigureTo(Object)));
    }

    IEnumerator<float> CoBurn(FigureRenderer body)
    {
        // A unit that died burning is already darker than this.
        if (body.Mix.A < BattleUnitColorController.BurningInitialColor.A)
            body.Mix = BattleUnitColorController.BurningInitialColor;

        yield return Timing.WaitFor(body.TweenMix(BattleUnitColorController.CharredColor, BurnTime));

        var animator = body.Object.Require<Animator>();
        var blaze = BodyEffect.Create(animator, BodyEffect.Kind.Blaze);
        yield return Timing.WaitFor(CoPlayBurnClip(animator));
        blaze.FadeOut();

        var ashes = Crumble(body, offsetX: 0);
        while (ashes.Object.Require<Animator>().NormalizedTime < 1)
            yield return Timing.WaitForFrame;

        ashes.Freeze();
        yield return Timing.WaitFor(ashes.TweenAlpha(0, FadeTime));
        Object.Destroy();
    }

    static IEnumerator<float> CoPlayBurnClip(Animator animator)
    {
        animator.UpdateMode = UpdateMode.Frame;
        animator.Play(hashBurn);
        while (animator.NormalizedTime < 1)
            yield return Timing.WaitForFrame;
    }

    /// <summary>Starts to shrink a charred body into a heap of ashes, and returns the heap at once.</summary>
    /// <param name="offsetX">from the unit's feet to the heap</param>
    public static FigureRenderer Crumble(FigureRenderer body, float offsetX)
    {
        var picture = body.Object;
        picture.TweenX(offsetX, CrumbleSeconds);
        picture.TweenScale(picture.Scale * 0.05f, CrumbleSeconds).WithEase(Ease.InQuad).OnComplete(() => body.Visible = false);

        var heap = new SceneObject("ashes", picture.Parent) { Position = new Vector3(offsetX, 0, -0.005f) };
        heap.Add(new Animator { Figure = Figures.Get("fxAshes") });
        return heap.Add<FigureRenderer>();
    }
}
