using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Skelmoor.Tests;

/// <summary>Keeps the folders of src/Game in layers: code uses its own floor and those below it, never one above.</summary>
public sealed class FloorsTests
{
    /// <summary>The floors of ARCHITECTURE.md, the lowest first. A file belongs to the longest that its path begins with.</summary>
    static readonly string[] floors =
    [
        "App Config Clock Save Presentation/Text",
        "Presentation Ui",
        "Economy Units Garage Shop Player Map/Missions Map/Stars Map/Tiles Map/Tutorials Live/Adverts Live/Events/Client Live/Arena/Client",
        "Battle Staging",
        "Map Screens Live Units/Screens Garage/Screens Shop/Screens Player/Screens",
        "Modes",
        "Startup",
    ];

    /// <summary>Who may reach up all the same, and into which top folders.</summary>
    static readonly Dictionary<string, string> exceptions = new()
    {
        // The root object and what lies over every scene own a few things that are made further up.
        ["Game"] = "Economy",
        ["AlertWindow"] = "Ui",
        ["SceneFadeController"] = "Presentation Ui",
        ["WebConfigLoader"] = "Startup",
        // The interface shows prices and moves the currency bars.
        ["Buttons"] = "Economy",
        ["GreenButton"] = "Economy",
        ["MenuManager"] = "Economy Live",
        ["SoundsBattle"] = "Battle",
        // Rows that describe what only a battle brings to life.
        ["MissionInfo"] = "Battle Staging",
        ["SpecialPowerManager"] = "Battle",
        // A won mission pays what a quest adds.
        ["MissionsStorage"] = "Live",
    };

    [Fact]
    public void No_code_uses_a_floor_above_its_own()
    {
        var uses = UpwardUses().ToList();
        string[] forbidden =
        [
            .. uses.Where(static use => !exceptions.GetValueOrDefault(use.User, "").Split(' ').Contains(use.Folder))
                .Select(static use => $"{use.User} uses {use.Name} of {use.Folder}")
                .Distinct(),
        ];
        Assert.True(forbidden.Length == 0,
            "These reach up a floor. Move one of the two, or use an event:\n" + string.Join('\n', forbidden));
    }

    /// <summary>
    /// What a battle mode does differently is read in its class alone: all of them lie in Modes, above the screens, so each may show its
    /// result as it likes. Nobody below can name one, and nobody asks which it is.
    /// </summary>
    [Fact]
    public void Only_a_mode_knows_which_mode_it_is()
    {
        var files = ParseGame();
        var game = Compile(files);
        string[] faults =
        [
            .. files.Where(static it => !it.FilePath.StartsWith("Modes/", StringComparison.Ordinal))
                .SelectMany(file => FindModeQuestions(file, game.GetSemanticModel(file))),
        ];
        Assert.True(faults.Length == 0,
            "A member of BattleMode answers this, or the class belongs into Modes:\n" + string.Join('\n', faults));
    }

    static IEnumerable<string> FindModeQuestions(SyntaxTree file, SemanticModel model)
    {
        foreach (var node in file.GetRoot().DescendantNodes())
        {
            bool isFault = node switch
            {
                ClassDeclarationSyntax type => model.GetDeclaredSymbol(type) is { IsAbstract: false } it && IsMode(it.BaseType),
                IdentifierNameSyntax { Identifier.Text: "Mode" or "Id" } name => model.GetSymbolInfo(name).Symbol is IPropertySymbol it
                    && (it.ContainingType.Name == "GameControllerSettings" || IsMode(it.ContainingType))
                        && !IsWritten(name) && !MakesMode(name),
                _ => false,
            };
            if (isFault)
                yield return $"{file.FilePath}: {node.ToString().Split('\n')[0]}, line {node.GetLocation().GetLineSpan().StartLinePosition.Line + 1}";
        }
    }

    static bool IsMode(INamedTypeSymbol? type) => type != null && (type.Name == "BattleMode" || IsMode(type.BaseType));

    /// <summary>Also as one of several at once.</summary>
    static bool IsWritten(SyntaxNode name)
    {
        var target = name.AncestorsAndSelf().TakeWhile(static it => it is not AssignmentExpressionSyntax).Last();
        return target.Parent is AssignmentExpressionSyntax { Left: var left } && left == target;
    }

    /// <summary>The battle makes its mode, and that class finds the others.</summary>
    static bool MakesMode(SyntaxNode name) => Path.GetFileName(name.SyntaxTree.FilePath) == "BattleMode.cs"
        || name.Ancestors().OfType<InvocationExpressionSyntax>().Any(static it => $"{it.Expression}" == "BattleMode.Make");

    static IEnumerable<(string User, string Name, string Folder)> UpwardUses()
    {
        SyntaxTree[] files = ParseGame();
        var floorOfName = files
            .SelectMany(static file => DeclaredNames(file).Select(name => (Name: name, Floor: FloorOf(file))))
            .GroupBy(static it => it.Name, static it => it.Floor)
            .ToDictionary(static it => it.Key, static it => it.Max());
        var game = Compile(files);
        foreach (var file in files)
        {
            int floor = FloorOf(file);
            var model = game.GetSemanticModel(file);
            // Asking the compiler is slow, so it is asked only about names that something on a higher floor bears.
            var suspects = file.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>()
                .Where(name => floorOfName.GetValueOrDefault(name.Identifier.Text) > floor);
            foreach (var name in suspects)
            {
                var symbol = model.GetSymbolInfo(name).Symbol;
                if (symbol?.Locations.Select(static it => it.SourceTree).MinBy(FloorOf) is { } home && FloorOf(home) > floor
                    && !NamesEnum(model, name))
                    yield return (Path.GetFileName(file.FilePath).Split('.')[0], symbol.Name, home.FilePath.Split('/')[0]);
            }
        }
    }

    /// <summary>An enumeration is only a list of words, which any floor may say, also where it is nested in a class.</summary>
    static bool NamesEnum(SemanticModel model, SyntaxNode name) => name.AncestorsAndSelf()
        .TakeWhile(static it => it is NameSyntax or MemberAccessExpressionSyntax)
        .Select(it => model.GetSymbolInfo(it).Symbol)
        .Any(static it => it is ITypeSymbol { TypeKind: TypeKind.Enum } or IFieldSymbol { ContainingType.TypeKind: TypeKind.Enum });

    /// <summary>Types, and extension methods, which are called without naming their type.</summary>
    static IEnumerable<string> DeclaredNames(SyntaxTree file)
    {
        foreach (var node in file.GetRoot().DescendantNodes(static it => it is not MethodDeclarationSyntax))
        {
            if (node is BaseTypeDeclarationSyntax { Parent: not TypeDeclarationSyntax } type)
                yield return type.Identifier.Text;
            else if (node is MethodDeclarationSyntax { ParameterList.Parameters: [var first, ..] } method
                && first.Modifiers.Any(SyntaxKind.ThisKeyword))
                yield return method.Identifier.Text;
        }
    }

    /// <summary>What isn't the game's own lies below all floors.</summary>
    static int FloorOf(SyntaxTree? file) => file == null ? -1 : floors
        .SelectMany(static (folders, floor) => folders.Split(' ').Select(folder => (Folder: folder + "/", Floor: floor)))
        .Where(it => file.FilePath.StartsWith(it.Folder, StringComparison.Ordinal))
        .OrderByDescending(static it => it.Folder.Length)
        .Select(static it => (int?)it.Floor)
        .FirstOrDefault() ?? throw new InvalidOperationException($"{file.FilePath} lies on no floor.");

    static string GameFolder => Path.Combine(AppContext.BaseDirectory, "../../../../../src/Game");

    static IEnumerable<string> GameSources() => Directory.GetDirectories(GameFolder)
        .Where(static folder => Path.GetFileName(folder) is not ("bin" or "obj"))
        .SelectMany(static folder => Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories))
        .Order(StringComparer.Ordinal);

    static SyntaxTree[] ParseGame() => [.. GameSources().AsParallel().AsOrdered().Select(Parse)];

    static SyntaxTree Parse(string path) => CSharpSyntaxTree.ParseText(
        File.ReadAllText(path),
        path: Path.GetRelativePath(GameFolder, path).Replace('\\', '/'));

    static CSharpCompilation Compile(SyntaxTree[] files)
    {
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static path => Path.GetFileName(path) is not ("Skelmoor.dll" or "Game.Tests.dll"))
            .Select(static path => MetadataReference.CreateFromFile(path));
        string[] implicitUsings =
            ["System", "System.Collections.Generic", "System.IO", "System.Linq", "System.Numerics", "Skelmoor.Engine"];
        var usings = CSharpSyntaxTree.ParseText(string.Concat(implicitUsings.Select(static it => $"global using {it};")));
        return CSharpCompilation.Create("Floors", [.. files, usings], libraries);
    }
}
