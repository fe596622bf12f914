namespace Skelmoor;

/// <summary>Greys out whatever can't be used now.</summary>
public static class Disabler
{
    /// <param name="grayscaleMaterial">null is the usual grey; only counts when the element is greyed for the first time</param>
    public static void SetUIElementGrayscale(SceneObject it, bool grayscale, Material? grayscaleMaterial = null)
    {
        var replacer = it.Get<MaterialGroupReplacer>();
        if (replacer != null)
            replacer.Enabled = grayscale;
        else if (grayscale)
            it.Add(new MaterialGroupReplacer { Material = grayscaleMaterial ?? Materials.UIGrayscaleGreenish });
    }

    public static void SetUIElementInteractableOrGrayscale(
        Selectable control, bool interactableAndNotGrayscale, Material? grayscaleMaterial = null)
    {
        SetUIElementGrayscale(control.Object, !interactableAndNotGrayscale, grayscaleMaterial);
        control.Interactable = interactableAndNotGrayscale;
    }
}
