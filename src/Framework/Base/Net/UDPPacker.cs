/*
 * Meets the IPacker contract without packing: Pack and Unpack return 0 for any input, and
 * RecvQueue stays null.
 */
namespace Zuz.Base;

/// <summary>For patches; by itself it packs nothing.</summary>
public class UDPPacker : IPacker
{
    public QueueNode<ByteData>? m_Recivedata;

    public ThreadQueue<ByteData>? RecvQueue { get; }

    public int Pack(byte[] inData, int inOffset, int inLen, byte[] outData, int outOffset) => 0;

    public int Unpack(byte[] inData, int inLen, MemPool pool) => 0;
}
