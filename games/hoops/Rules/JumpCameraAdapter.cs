/*
 * Gives the kit's jump camera adapter a sealed type in this namespace.
 */
namespace DaroVova;

public sealed class JumpCameraAdapter : Kit.JumpCameraAdapter;
