/*
 * Loads an XML document from a file system, whether the file is plain or enciphered. LoadFromFile
 * gets the bytes, lets CResScriptFileEncrypt decide and decipher, and parses the result; a null
 * return leaves the reason in GetLastError. GetXmlEncoding then looks at the declaration of the
 * loaded document.
 */
using System.Text;
using System.Xml;

namespace basetools;

public enum ENCODE_MODE
{
    /// <summary>
    /// Stands for any declared encoding other than utf-8, such as gb2312; a file without a
    /// declaration counts as enUtf8.
    /// </summary>
    enAnsi = 0,
    enUtf8 = 1,
}

/// <summary>Reads XML files, deciphered if need be.</summary>
[NotPatchable, NotForScripts]
public sealed class CResScriptSerializer
{
    /// <summary>
    /// A file with a DTD fails with an XmlException, which LoadFromFile turns into null.
    /// </summary>
    private static readonly XmlReaderSettings Settings = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    private string m_strLastError = "";

    /// <summary>Files from Chinese machines name their own encodings.</summary>
    static CResScriptSerializer() => Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);

    public XmlDocument? LoadFromFile(string strFile, IExternalFileSystem? pFileSystem, out bool bNeedDecrypt)
    {
        bNeedDecrypt = false;
        if (pFileSystem is null) return Fail("pFileSystem == null");
        if (pFileSystem.ReadAllBytes(strFile) is not { } bytes) return Fail(pFileSystem.GetLastError());
        if (!new CResScriptFileEncrypt().Decrypt(out bNeedDecrypt, out var plain, bytes)) return Fail($"解密文件时发生错误.   file:{strFile}");
        try
        {
            // No deciphered bytes means a plain file. The parser gets a stream, not text, so it
            // can find the encoding itself.
            using var reader = XmlReader.Create(new MemoryStream(plain ?? bytes), Settings);
            var document = new XmlDocument { XmlResolver = null };
            document.Load(reader);
            return document;
        }
        catch (XmlException error)
        {
            return Fail(error.Message);
        }
    }

    /// <summary>What the file says of itself; the parser finds out alone.</summary>
    public ENCODE_MODE GetXmlEncoding(XmlDocument oSrcXml) =>
        oSrcXml.FirstChild is XmlDeclaration head && !head.Encoding.Equals("utf-8", StringComparison.OrdinalIgnoreCase) ? ENCODE_MODE.enAnsi
            : ENCODE_MODE.enUtf8;

    public string GetLastError() => m_strLastError;

    private XmlDocument? Fail(string error)
    {
        m_strLastError = error;
        return null;
    }
}
