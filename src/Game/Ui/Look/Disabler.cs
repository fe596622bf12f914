namespace Skelmoor;

/// <summary>Greys out unavailable elements.</summary>
public static class Disabler
{
    /// <param name="grayscaleMaterial">null is the default grey; only used the first time that the element is greyed</param>
    public static void SetUIElementGrayscale(SceneObject element, bool grayscale, Material? grayscaleMaterial = null)
    {
        var replacer = element.Get<MaterialGroupReplacer>();
        if (replacer != null)
            replacer.Enabled = grayscale;
        else if (grayscale)
            element.Add(new MaterialGroupReplacer { Material = grayscaleMaterial ?? Materials.UIGrayscaleGreenish });
    }

    /// <summary>Makes a control usable, or greys it out.</summary>
    public static void SetUIElementInteractableOrGrayscale(
        Selectable control, bool interactableAndNotGrayscale, Material? grayscaleMaterial = null)
    {
        SetUIElementGrayscale(control.Object, !interactableAndNotGrayscale, grayscaleMaterial);
        control.Interactable = interactableAndNotGrayscale;
    }
}
