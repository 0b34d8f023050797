/*
 * Takes all its behaviour from the Kit type of the same name, and seals it.
 */
namespace ZavorUzaz;

public sealed class JumpCameraAdapter : Kit.JumpCameraAdapter;
