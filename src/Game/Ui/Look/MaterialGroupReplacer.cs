namespace Skelmoor;

/// <summary>While it is enabled, its object and all below it are drawn with other materials. Afterwards each has its own again.</summary>
public sealed class MaterialGroupReplacer : Component
{
    /// <summary>The material that each graphic had; null means the usual one of its kind.</summary>
    readonly Dictionary<Graphic, Material?> savedMaterials = [];
    Material? material;
    Material? materialTextV2;

    /// <summary>The material of all but texts; null is the usual one of each.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            material = value;
            ApplyAgain();
        }
    }

    /// <summary>The material of texts; null greys them.</summary>
    public Material? MaterialTextV2
    {
        get => materialTextV2;
        set
        {
            materialTextV2 = value;
            ApplyAgain();
        }
    }

    protected override void OnEnable() => ActivateGrayscale(true);

    protected override void OnDisable() => ActivateGrayscale(false);

    void ApplyAgain()
    {
        if (Running)
            ActivateGrayscale(true);
    }

    /// <summary>Gives all graphics the other materials, or their own back.</summary>
    /// <param name="value">true also takes in what was added since</param>
    public void ActivateGrayscale(bool value)
    {
        foreach (var (graphic, own) in savedMaterials)
            graphic.Material = own;
        savedMaterials.Clear();
        if (!value)
            return;
        foreach (var graphic in Object.GetInChildren<Graphic>(inactiveToo: true))
        {
            savedMaterials[graphic] = graphic.Material;
            graphic.Material = graphic.IsText ? materialTextV2 ?? Materials.UITextV2GrayscaleGreenish : material;
        }
    }
}
