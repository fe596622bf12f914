namespace Skelmoor;

/// <summary>Greys out whatever can't be used now.</summary>
public static class Disabler
{
    /// <param name="grayscaleMaterial">null is the usual grey; only counts when the element is greyed for the first time</param>
    public static void SetUIElementGrayscale(SceneObject element, bool grayscale, Material? grayscaleMaterial = null)
    {
        var replacer = element.Get<MaterialGroupReplacer>();
        if (replacer != null)
            replacer.Enabled = grayscale;
        else if (grayscale)
            element.Add(new MaterialGroupReplacer { Material = grayscaleMaterial ?? Materials.UIGrayscaleGreenish });
    }

    public static void SetUIElementInteractableOrGrayscale(
        Selectable control, bool interactableAndNotGrayscale, Material? grayscaleMaterial = null)
    {
        SetUIElementGrayscale(control.Object, !interactableAndNotGrayscale, grayscaleMaterial);
        control.Interactable = interactableAndNotGrayscale;
    }
}
