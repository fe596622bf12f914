namespace Skelmoor.Workbench;

/// <summary>Checks paths from the command line before the tools work for minutes on what they write there.</summary>
static class OutputPath
{
    /// <summary>Returns the full path of a file to write, and creates its folder.</summary>
    /// <exception cref="ToolException">it is a folder, or its folder can't be created</exception>
    public static string GetFile(string path)
    {
        string file = Path.GetFullPath(path);
        if (Directory.Exists(file))
            throw new ToolException($"{path} is a folder; this needs the name of a file.");

        CreateFolder(Path.GetDirectoryName(file)!);
        return file;
    }

    /// <summary>Creates a folder, if it doesn't exist, and returns its full path.</summary>
    /// <exception cref="ToolException">it is a file, or can't be created</exception>
    public static string CreateFolder(string path)
    {
        try
        {
            return Directory.CreateDirectory(path).FullName;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new ToolException($"The folder {path} can't be created: {error.Message}");
        }
    }
}
