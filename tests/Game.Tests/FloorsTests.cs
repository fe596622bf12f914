using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Skelmoor.Tests;

/// <summary>Keeps the folders of src/Game in layers: code uses its own floor and those below it, never one above.</summary>
public sealed class FloorsTests
{
    /// <summary>The folders on each floor in ARCHITECTURE.md, the lowest first. The longest matching path decides.</summary>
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

    /// <summary>Files that may use higher floors, with the top folders that they may use there.</summary>
    static readonly Dictionary<string, string> exceptions = new()
    {
        // the root object, and the alerts and fades above every scene, own a few objects from higher floors
        ["Game"] = "Economy",
        ["AlertWindow"] = "Ui",
        ["SceneFadeController"] = "Presentation Ui",
        ["WebConfigLoader"] = "Startup",
        // The interface shows prices and moves the currency bars.
        ["Buttons"] = "Economy",
        ["GreenButton"] = "Economy",
        ["MenuManager"] = "Economy Live",
        ["SoundsBattle"] = "Battle",
        // rows of the configuration that name things of a battle
        ["MissionInfo"] = "Battle Staging",
        ["SpecialPowerManager"] = "Battle",
        // a quest may add to what a won mission pays
        ["MissionsStorage"] = "Live",
    };

    [Fact]
    public void No_code_uses_a_floor_above_its_own()
    {
        var uses = FindUpwardUses().ToList();
        string[] forbidden =
        [
            .. uses.Where(use => !exceptions.GetValueOrDefault(use.User, "").Split(' ').Contains(use.Folder))
                .Select(use => $"{use.User} uses {use.Name} of {use.Folder}")
                .Distinct(),
        ];
        Assert.True(forbidden.Length == 0,
            "These use a higher floor. Move one of the two, or use an event:\n" + string.Join('\n', forbidden));
    }

    /// <summary>
    /// All differences between battle modes are in their own classes, in Modes. No code outside may define a mode, or ask which one is
    /// running.
    /// </summary>
    [Fact]
    public void Only_battle_modes_ask_which_mode_is_running()
    {
        var files = ParseGame();
        var game = Compile(files);
        string[] faults =
        [
            .. files.Where(it => !it.FilePath.StartsWith("Modes/", StringComparison.Ordinal))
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
                IdentifierNameSyntax { Identifier.Text: "Mode" or "Id" } name =>
                    RefersToModeProperty(name, model) && !IsAssigned(name) && !CreatesMode(name),
                _ => false,
            };

            if (isFault)
            {
                int line = node.GetLocation().GetLineSpan().StartLinePosition.Line + 1;
                yield return $"{file.FilePath}: {node.ToString().Split('\n')[0]}, line {line}";
            }
        }
    }

    static bool IsMode(INamedTypeSymbol? type) => type != null && (type.Name == "BattleMode" || IsMode(type.BaseType));

    /// <summary>Whether this names a property that tells which mode is running.</summary>
    static bool RefersToModeProperty(SyntaxNode name, SemanticModel model) => model.GetSymbolInfo(name).Symbol is IPropertySymbol it
        && (it.ContainingType.Name == "GameControllerSettings" || IsMode(it.ContainingType));

    /// <summary>Whether a value is assigned to this name, alone or in a tuple.</summary>
    static bool IsAssigned(SyntaxNode name)
    {
        var target = name.AncestorsAndSelf().TakeWhile(it => it is not AssignmentExpressionSyntax).Last();
        return target.Parent is AssignmentExpressionSyntax { Left: var left } && left == target;
    }

    /// <summary>Whether this name is used to create a battle's mode, which only BattleMode does.</summary>
    static bool CreatesMode(SyntaxNode name) => Path.GetFileName(name.SyntaxTree.FilePath) == "BattleMode.cs"
        || name.Ancestors().OfType<InvocationExpressionSyntax>().Any(it => $"{it.Expression}" == "BattleMode.Create");

    /// <summary>Returns each use of a higher floor: the file, the name used, and the top folder that defines it.</summary>
    static IEnumerable<(string User, string Name, string Folder)> FindUpwardUses()
    {
        SyntaxTree[] files = ParseGame();
        var floorsByName = files
            .SelectMany(file => GetDeclaredNames(file).Select(name => (Name: name, Floor: GetFloor(file))))
            .GroupBy(it => it.Name, it => it.Floor)
            .ToDictionary(it => it.Key, it => it.Max());

        var game = Compile(files);
        foreach (var file in files)
        {
            int floor = GetFloor(file);
            var model = game.GetSemanticModel(file);

            // the semantic model is slow, so it is queried only for names that also exist on a higher floor
            var suspects = file.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>()
                .Where(name => floorsByName.GetValueOrDefault(name.Identifier.Text) > floor);
            foreach (var name in suspects)
            {
                var symbol = model.GetSymbolInfo(name).Symbol;
                // a partial class belongs to the lowest floor of its files
                var declaringFile = symbol?.Locations.Select(it => it.SourceTree).MinBy(GetFloor);
                bool isAbove = declaringFile != null && GetFloor(declaringFile) > floor;
                if (isAbove && !RefersToEnum(model, name))
                    yield return (Path.GetFileName(file.FilePath).Split('.')[0], symbol!.Name, declaringFile!.FilePath.Split('/')[0]);
            }
        }
    }

    /// <summary>Whether this is part of the name of an enumeration or its member. Any floor may use those.</summary>
    static bool RefersToEnum(SemanticModel model, SyntaxNode name) => name.AncestorsAndSelf()
        .TakeWhile(it => it is NameSyntax or MemberAccessExpressionSyntax)
        .Select(it => model.GetSymbolInfo(it).Symbol)
        .Any(it => it is ITypeSymbol { TypeKind: TypeKind.Enum } or IFieldSymbol { ContainingType.TypeKind: TypeKind.Enum });

    /// <summary>Returns the names of the file's types, and of its extension methods, which are called without naming their type.</summary>
    static IEnumerable<string> GetDeclaredNames(SyntaxTree file)
    {
        foreach (var node in file.GetRoot().DescendantNodes(it => it is not MethodDeclarationSyntax))
        {
            if (node is BaseTypeDeclarationSyntax { Parent: not TypeDeclarationSyntax } type)
                yield return type.Identifier.Text;
            else if (node is MethodDeclarationSyntax { ParameterList.Parameters: [var first, ..] } method
                && first.Modifiers.Any(SyntaxKind.ThisKeyword))
                yield return method.Identifier.Text;
        }
    }

    /// <summary>Returns the number of a file's floor, or -1 for code outside the game, which any floor may use.</summary>
    static int GetFloor(SyntaxTree? file)
    {
        if (file == null)
            return -1;

        var folders = floors.SelectMany((names, floor) => names.Split(' ').Select(name => (Path: name + "/", Floor: floor)));
        var matching = folders.Where(it => file.FilePath.StartsWith(it.Path, StringComparison.Ordinal)).ToList();
        if (matching.Count == 0)
            throw new InvalidOperationException($"{file.FilePath} isn't on any floor.");

        return matching.MaxBy(it => it.Path.Length).Floor;
    }

    static string GameFolder => Path.Combine(AppContext.BaseDirectory, "../../../../../src/Game");

    static IEnumerable<string> GameSources() => Directory.GetDirectories(GameFolder)
        .Where(folder => Path.GetFileName(folder) is not ("bin" or "obj"))
        .SelectMany(folder => Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories))
        .Order(StringComparer.Ordinal);

    static SyntaxTree[] ParseGame() => [.. GameSources().AsParallel().AsOrdered().Select(Parse)];

    static SyntaxTree Parse(string path) => CSharpSyntaxTree.ParseText(
        File.ReadAllText(path),
        path: Path.GetRelativePath(GameFolder, path).Replace('\\', '/'));

    static CSharpCompilation Compile(SyntaxTree[] files)
    {
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(path => Path.GetFileName(path) is not ("Skelmoor.dll" or "Game.Tests.dll"))
            .Select(path => MetadataReference.CreateFromFile(path));
        string[] implicitUsings =
            ["System", "System.Collections.Generic", "System.IO", "System.Linq", "System.Numerics", "Skelmoor.Engine"];
        var usings = CSharpSyntaxTree.ParseText(string.Concat(implicitUsings.Select(it => $"global using {it};")));
        return CSharpCompilation.Create("Floors", [.. files, usings], libraries);
    }
}
