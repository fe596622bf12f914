namespace Skelmoor;

/// <summary>Templates that data calls by their names.</summary>
public sealed class TemplatesHolder(params IReadOnlyList<Template> templates)
{
    /// <summary>None if there is no such template, which is logged.</summary>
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
