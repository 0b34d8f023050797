/*
 * Turns resource scripts into their enciphered form and back. Such a file is a head, read and
 * written by TResScriptEncryptHead, and a body of whole 32-bit words, which Mix changes in place.
 * Decrypt also accepts plain files: it returns true with no buffer, and the caller goes on with
 * the bytes it has.
 */
using System.Buffers.Binary;

namespace basetools;

/// <summary>What an enciphered resource script begins with.</summary>
[NotPatchable, NotForScripts]
public struct TResScriptEncryptHead()
{
    /// <summary>
    /// Two words and one byte make 9, the 16 reserved bytes lead to 25, and the length there ends
    /// the head at 29 bytes.
    /// </summary>
    private const int ReservedStart = 9, Reserved = 4, LengthStart = ReservedStart + Reserved * sizeof(int);
    public const uint Magic = 0xc9b2f1ba, Version = 1;

    public uint dwMagic = Magic;
    public uint dwVer = Version;
    public sbyte cCharSize = 1;
    public uint dwDecryptDataLen;

    public static int GetSizeof() => LengthStart + sizeof(uint);

    /// <summary>Reads the fields from the start of the bytes, or writes them there. False when the bytes are too few.</summary>
    public bool Serialize(bool bLoadData, byte[] arrData)
    {
        if (arrData.Length < GetSizeof()) return false;
        if (bLoadData)
        {
            dwMagic = BinaryPrimitives.ReadUInt32LittleEndian(arrData);
            dwVer = BinaryPrimitives.ReadUInt32LittleEndian(arrData.AsSpan(4));
            cCharSize = (sbyte)arrData[8];
            dwDecryptDataLen = BinaryPrimitives.ReadUInt32LittleEndian(arrData.AsSpan(LengthStart));
            return true;
        }

        BinaryPrimitives.WriteUInt32LittleEndian(arrData, dwMagic);
        BinaryPrimitives.WriteUInt32LittleEndian(arrData.AsSpan(4), dwVer);
        arrData[8] = (byte)cCharSize;
        arrData.AsSpan(ReservedStart, Reserved * sizeof(int)).Clear();
        BinaryPrimitives.WriteUInt32LittleEndian(arrData.AsSpan(LengthStart), dwDecryptDataLen);
        return true;
    }
}

/// <summary>Keeps curious eyes from resource scripts: each word is mixed with the one before it.</summary>
[NotPatchable, NotForScripts]
public sealed class CResScriptFileEncrypt
{
    /// <summary>Mixed into the first word. Files written with another one cannot be read.</summary>
    private const uint KeyWord = 0x70796F54;

    public string strLastError { get; private set; } = "";

    /// <param name="bNeedDecrypt">Whether it was enciphered at all.</param>
    /// <param name="arrOutBuffer">Null for a plain file.</param>
    public bool Decrypt(out bool bNeedDecrypt, out byte[]? arrOutBuffer, byte[] arrInBuffer)
    {
        bNeedDecrypt = false;
        arrOutBuffer = null;
        // Too short for a head means a plain file, not an error.
        if (arrInBuffer.Length < TResScriptEncryptHead.GetSizeof()) return true;
        var head = new TResScriptEncryptHead();
        if (!head.Serialize(true, arrInBuffer)) return Fail("加密头标记反序列化失败");
        if (head.dwMagic != TResScriptEncryptHead.Magic || head.dwVer != TResScriptEncryptHead.Version) return true;

        // Set before the body is checked, so the caller learns that the file was enciphered even
        // when this fails.
        bNeedDecrypt = true;
        // The range makes a copy, so mixing in place leaves the caller's bytes as they were.
        var body = arrInBuffer[TResScriptEncryptHead.GetSizeof()..];
        if (body.Length % sizeof(uint) != 0) return Fail("数据解码异常.   bit align fail.");
        if (body.Length == 0 || body.Length < head.dwDecryptDataLen) return Fail("数据解码异常.");
        Mix(body, isPlain: false);
        // Cuts off the padding. The check above keeps the length within the body, so the cast
        // cannot overflow.
        arrOutBuffer = body[..(int)head.dwDecryptDataLen];
        return true;
    }

    public static byte[] Encrypt(byte[] plain)
    {
        var size = TResScriptEncryptHead.GetSizeof();
        // Rounds up to whole words and keeps at least one, since Decrypt refuses an empty body: 5
        // bytes take 8, and none take 4.
        var file = new byte[size + Math.Max(1, (plain.Length + 3) / 4) * 4];
        new TResScriptEncryptHead { dwDecryptDataLen = (uint)plain.Length }.Serialize(false, file);
        plain.CopyTo(file, size);
        Mix(file.AsSpan(size), isPlain: true);
        return file;
    }

    private static void Mix(Span<byte> words, bool isPlain)
    {
        var before = KeyWord;
        for (; words.Length > 0; words = words[4..])
        {
            var word = BinaryPrimitives.ReadUInt32LittleEndian(words);
            BinaryPrimitives.WriteUInt32LittleEndian(words, word ^ before);
            // Both directions carry on with the enciphered word, or they would not undo each
            // other. Starting from 5, the words 1 and 2 become 1^5 = 4 and 2^4 = 6; back again,
            // 4^5 = 1 and 6^4 = 2.
            before = isPlain ? word ^ before : word;
        }
    }

    private bool Fail(string error)
    {
        strLastError = error;
        return false;
    }
}
