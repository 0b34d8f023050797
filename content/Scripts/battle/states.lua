-- What skills leave behind. Of several on one hero only the effect of the one further down is shown. Texts are pairs: English, Chinese.

return {
  { 'guarded', { 'Guarded', '护着' }, good = true },
  { 'dented', { 'Dented', '凹了' }, good = false },
  { 'brave', { 'Brave', '勇敢' }, good = true },
  { 'meek', { 'Meek', '心虚' }, good = false },
  { 'slow', { 'Slow', '慢吞吞' }, good = false },
  { 'lucky', { 'Lucky', '走运' }, good = true },
  { 'cosy', { 'Cosy', '暖洋洋' }, good = true },
  { 'hot', { 'Hot Feet', '烫脚' }, good = false },
  { 'queasy', { 'Queasy', '肚子咕噜' }, good = false },
  { 'dizzy', { 'Dizzy', '晕乎乎' }, good = false },
  { 'asleep', { 'Asleep', '睡着了' }, good = false },
  { 'frozen', { 'Frozen', '冻住了' }, good = false },
  { 'silent', { 'Speechless', '说不出话' }, good = false },
  { 'loud', { 'Loud', '好大声' }, good = false },
  { 'hidden', { 'Hidden', '躲起来' }, good = false },
}
