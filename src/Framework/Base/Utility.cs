/*
 * Exchanges two references held by the caller, without a third variable.
 */
namespace Zuz.Base;

public class Utility
{
    public static void Swap<T>(ref T t1, ref T t2) where T : class? => (t1, t2) = (t2, t1);
}
