namespace basetools;

/// <summary>The way of data tables to their files, which may lie in a bundle as well as in a folder.</summary>
public interface IExternalFileSystem
{
    /// <summary>Null when it cannot be read.</summary>
    byte[]? ReadAllBytes(string strFilePath);

    bool IsFileExist(string strFilePath);

    string GetLastError();
}

/// <summary>Any file of this machine.</summary>
[NotPatchable, NotForScripts]
public sealed class CDefaultFileSystem : IExternalFileSystem
{
    private string m_strLastError = "";

    public byte[]? ReadAllBytes(string strFilePath)
    {
        try
        {
            return File.ReadAllBytes(strFilePath);
        }
        catch (Exception error)
        {
            m_strLastError = $"读取文件时发生异常({error.Message}) .  File:{strFilePath}";
            return null;
        }
    }

    public bool IsFileExist(string strFilePath) => File.Exists(strFilePath);

    public string GetLastError() => m_strLastError;
}
