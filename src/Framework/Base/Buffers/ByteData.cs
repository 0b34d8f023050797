namespace Zuz.Base;

/// <summary>Bytes with room for more: the first <see cref="nLen"/> count.</summary>
public class ByteData
{
    public byte[]? data;
    public int nLen;
}
