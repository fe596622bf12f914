namespace Skelmoor;

/// <summary>Finds templates by the names used in data.</summary>
public sealed class TemplatesHolder(params IReadOnlyList<Template> templates)
{
    /// <summary>Returns null for an unknown name, and logs an error.</summary>
    public Template? GetTemplate(string name)
    {
        foreach (var template in templates)
        {
            if (template.Name == name)
                return template;
        }

        Log.Error("Template not found: " + name);
        return null;
    }
}
