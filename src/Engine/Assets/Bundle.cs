namespace Skelmoor.Engine;

/// <summary>
/// A named list of assets that are loaded and unloaded together, such as everything that one creature needs. Pictures are on textures
/// shared by many bundles, so loading one costs little. <see cref="AssetBundleUtils"/> loads them.
/// </summary>
public sealed class Bundle
{
    readonly List<(string Name, object Asset)> assets;

    internal Bundle(string path, IEnumerable<(string Name, object Asset)> assets)
    {
        Path = path;
        this.assets = [.. assets];
    }

    /// <summary>Folder and name in lower case, such as "battleunits/z_naked".</summary>
    public string Path { get; }

    /// <summary>Returns the asset with that name and type, or null. Case-insensitive, because paths are lower case.</summary>
    public T? Get<T>(string name) where T : class?
    {
        foreach (var (assetName, asset) in assets)
        {
            if (asset is T found && assetName.Equals(name, StringComparison.OrdinalIgnoreCase))
                return found;
        }

        return null;
    }

    /// <summary>Empties the bundle and disposes of its disposable assets.</summary>
    public void Unload()
    {
        foreach (var (_, asset) in assets)
            (asset as IDisposable)?.Dispose();

        assets.Clear();
    }

    public override string ToString() => Path;
}
