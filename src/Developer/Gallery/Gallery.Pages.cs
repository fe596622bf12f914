/*
 * Builds the gallery's index of page names by reflection and creates pages from it. The first use
 * of Pages runs FindPages, which collects what GetPages reads from each concrete subclass of
 * GalleryPage; later uses share that dictionary. It holds factories rather than pages, so
 * CreatePage runs the factory on every call.
 */
using System.Reflection;

namespace Skelmoor.Debugging;

/// <summary>Finds the pages: each page class lists its own in a static property <c>Pages</c>.</summary>
sealed partial class Gallery
{
    const string PagesProperty = "Pages";

    public static string[] FigureNames => [.. Figures.All.Select(figure => figure.Name).Order(StringComparer.Ordinal)];

    public static IEnumerable<string> PageNames => Pages.Keys;

    /// <summary>
    /// Runs every factory just to test the type of its page, so page constructors run here without
    /// Enter or Build.
    /// </summary>
    public static IEnumerable<string> GetPageNamesOfType<T>() => Pages.Where(it => it.Value() is T).Select(it => it.Key);

    static SortedDictionary<string, Func<GalleryPage>> Pages => field ??= FindPages();

    /// <summary>Whether a page shows a single figure, animated or as a sheet. There are hundreds of these.</summary>
    public static bool IsFigurePage(string name) => name.Split(':') is ["figure" or "sheet", _];

    static SortedDictionary<string, Func<GalleryPage>> FindPages()
    {
        var pages = new SortedDictionary<string, Func<GalleryPage>>(StringComparer.Ordinal);
        var classes = typeof(GalleryPage).Assembly.GetTypes().Where(it => it.IsSubclassOf(typeof(GalleryPage)) && !it.IsAbstract);
        foreach (var (name, make) in classes.SelectMany(GetPages))
        {
            // Names must be unique across all classes. After a duplicate nothing is cached, so the
            // next use of Pages searches again and throws again.
            if (!pages.TryAdd(name, make))
                throw new InvalidOperationException($"Two pages of the gallery are called \"{name}\".");
        }

        return pages;
    }

    static IEnumerable<NamedPage> GetPages(Type type)
    {
        var property = type.GetProperty(PagesProperty, BindingFlags.Public | BindingFlags.Static);
        if (property?.GetValue(null) is IEnumerable<NamedPage> pages)
            return pages;

        throw new InvalidOperationException($"{type.Name} lacks \"public static IEnumerable<{nameof(NamedPage)}> {PagesProperty}\".");
    }

    public static GalleryPage CreatePage(string name) =>
        Pages.TryGetValue(name, out var make) ? make() : throw new ArgumentException($"The gallery has no page \"{name}\".");
}
