using System.Diagnostics;

namespace Skelmoor.Tests;

/// <summary>Starts that must fail: the program reports the reason before native code can crash.</summary>
public sealed class FailedStartTests : IDisposable
{
    const string BrokenInstallation = "Some files of Skelmoor are missing or damaged.";
    const string LibraryList = "content/libraries.txt";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("skelmoor");

    /// <summary>The other files are missing when a player opens the program inside the archive.</summary>
    [Fact]
    public void A_program_without_its_other_files_reports_that_they_are_missing()
    {
        CopyProgram();
        AssertPrints(BrokenInstallation, folder.FullName);
    }

    [Theory]
    [InlineData("raylib", 0)]
    [InlineData("raylib", 1_000_000)]
    [InlineData("e_sqlite3", 0)]
    [InlineData("e_sqlite3", 1_000_000)]
    public void A_truncated_library_is_never_loaded(string name, int length)
    {
        CopyProgram();
        Copy(LibraryList);

        // a line has the size, the checksum and the path
        string[] libraries = [.. File.ReadLines(GetPath(LibraryList)).Select(line => line.Split(' ')[2])];
        Array.ForEach(libraries, Copy);

        string truncatedFile = libraries.Single(it => it.Contains(name));
        using (var file = File.OpenWrite(GetPath(truncatedFile)))
            file.SetLength(length);

        AssertPrints(BrokenInstallation, folder.FullName);
    }

    [Fact]
    public void A_graphics_driver_that_is_too_old_is_reported() =>
        AssertPrints("OpenGL 3.3", AppContext.BaseDirectory, ("MESA_GL_VERSION_OVERRIDE", "3.2"));

    string GetPath(string file) => Path.Combine(folder.FullName, file);

    /// <summary>Copies the program itself into the folder, without its content and native libraries.</summary>
    void CopyProgram()
    {
        string[] patterns = ["Skelmoor*.json", "Skelmoor*.dll", "Raylib*.dll", "*Sqlite*.dll", "SQLite*.dll"];
        foreach (string file in patterns.SelectMany(it => Directory.GetFiles(AppContext.BaseDirectory, it)))
            Copy(Path.GetFileName(file));
    }

    void Copy(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(GetPath(file))!);
        File.Copy(Path.Combine(AppContext.BaseDirectory, file), GetPath(file), overwrite: true);
    }

    /// <summary>
    /// Starts the program and asserts that it prints these words. Then kills it, because its message on the screen waits for a click.
    /// </summary>
    void AssertPrints(string words, string programFolder, params (string Name, string Value)[] variables)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(programFolder, "Skelmoor.dll")]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = GetPath("home");

        foreach (var (name, value) in variables)
            start.Environment[name] = value;

        using var game = Process.Start(start)!;

        var lines = new List<string>();
        while (!lines.Exists(line => line.Contains(words)) && game.StandardError.ReadLine() is { } next)
            lines.Add(next);

        game.Kill(entireProcessTree: true);
        Assert.Contains(words, string.Join('\n', lines));
    }

    public void Dispose() => folder.Delete(recursive: true);
}
