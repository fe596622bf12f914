namespace Skelmoor;

/// <summary>Draws its object and everything below it with other materials while enabled.</summary>
public sealed class MaterialGroupReplacer : Component
{
    /// <summary>The original material of each graphic; null is the default for its kind.</summary>
    readonly Dictionary<Graphic, Material?> savedMaterials = [];
    Material? material;
    Material? materialTextV2;

    /// <summary>The material for everything but texts; null is each graphic's default.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            material = value;
            Reapply();
        }
    }

    /// <summary>The material for texts; null greys them.</summary>
    public Material? MaterialTextV2
    {
        get => materialTextV2;
        set
        {
            materialTextV2 = value;
            Reapply();
        }
    }

    protected override void OnEnable() => ActivateGrayscale(true);

    protected override void OnDisable() => ActivateGrayscale(false);

    void Reapply()
    {
        if (IsActiveInScene)
            ActivateGrayscale(true);
    }

    /// <summary>Applies the replacement materials, or restores the original ones.</summary>
    /// <param name="value">whether to apply them; this includes graphics added since the last call</param>
    public void ActivateGrayscale(bool value)
    {
        foreach (var (graphic, original) in savedMaterials)
            graphic.Material = original;

        savedMaterials.Clear();
        if (!value)
            return;

        foreach (var graphic in Object.GetInChildren<Graphic>(includeInactive: true))
        {
            savedMaterials[graphic] = graphic.Material;

            if (graphic.IsText)
                graphic.Material = materialTextV2 ?? Materials.UITextV2GrayscaleGreenish;
            else
                graphic.Material = material;
        }
    }
}
