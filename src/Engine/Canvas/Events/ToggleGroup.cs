namespace Skelmoor.Engine;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    readonly List<Toggle> members = [];

    /// <summary>Whether the active toggle can be clicked off, so that none is on.</summary>
    public bool AllowsNone { get; set; }

    public Toggle? Selected => members.Find(toggle => toggle.IsOn);

    /// <summary>Whether this toggle must stay on, because no other is.</summary>
    internal bool MustStayOn(Toggle toggle) => !AllowsNone && !members.Exists(other => other != toggle && other.IsOn);

    internal void Join(Toggle toggle)
    {
        members.Add(toggle);
        if (toggle.IsOn)
            TurnOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => members.Remove(toggle);

    internal void TurnOffOthers(Toggle chosen)
    {
        // a copy, because a toggle's handler may add or remove members
        foreach (var toggle in members.ToArray())
        {
            if (toggle != chosen)
                toggle.IsOn = false;
        }
    }
}
